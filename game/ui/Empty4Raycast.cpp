#include "game/ui/Empty4Raycast.h"

#include "engine/scene/Fields.h"

FIELDS(Empty4Raycast, engine::Catcher)

#include "game/map/tiles/SortingOrderTag.h"

#include "engine/scene/Fields.h"

COMPONENT(SortingOrderTag)
COMPONENT(SortingOrderTagImmune)

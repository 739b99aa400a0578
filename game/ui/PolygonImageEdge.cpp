#include "game/ui/PolygonImageEdge.h"

#include "engine/scene/Fields.h"

COMPONENT(PolygonImageEdge)

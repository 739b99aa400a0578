#include "game/ui/PolygonImageEdge.h"

#include "engine/scene/Fields.h"

FIELDS(PolygonImageEdge, engine::Component, m_Weights)

#include "game/map/tiles/SortingOrderTag.h"

#include "engine/scene/Fields.h"

FIELDS(SortingOrderTag, Component, sortingLayer, sortingOrder, zOrder)
FIELDS(SortingOrderTagImmune, Component)

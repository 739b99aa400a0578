#pragma once
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/MapBuild.h"
#include "game/map/MapData.h"

// The map that is on the screen, be it the island, a chapter or somebody else's land: one name for all that can be
// asked of it and done to it. Each subject has its own class.
class MapMgr : public MapCells,
               public MapSearch,
               public MapPlacing,
               public MapRegistry,
               public MapData,
               public MapBuild {};

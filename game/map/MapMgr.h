#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/map/entities/AwakeMonsters.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/entities/MonsterWork.h"
#include "game/map/entities/Purification.h"
#include "game/map/grid/LandChanges.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapRearranging.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/loot/TrophyBallSpacing.h"
#include "game/map/MapBuild.h"
#include "game/map/MapData.h"
#include "game/map/unlock/MapUnlock.h"
#include "game/map/unlock/SpentGems.h"

// All operations on the map that is on the screen, be it the island, a chapter, a festival or another player's island.
// Each base class covers one subject. Code in `game/map` calls an operation by its base class, all other code by
// MapMgr.
class MapMgr : public engine::Component,
               public MapCells,
               public MapSearch,
               public MapPlacing,
               public MapRearranging,
               public TrophyBallSpacing,
               public MapRegistry,
               public AwakeMonsters,
               public MonsterWork,
               public LandChanges,
               public Purification,
               public MapUnlock,
               public SpentGems,
               public MapData,
               public MapBuild {
public:
    void Created() override;
    void Update() override;

    static inline const engine::Vec3 Camera_InitPos{7.5f, 8, 0};  // where the camera looks first on the island

    static void OpenBaseCamp();  // clears the map on the screen and builds the island as the player left it

    // Stop and continue everything that goes on by itself on the map, for when a chapter is paused.
    static void AllEntityTimerPause();
    static void AllEntityTimerRecovery();
};

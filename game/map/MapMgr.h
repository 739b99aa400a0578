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

// The map that is on the screen, be it the island, a chapter or somebody else's land: one name for all that can be
// asked of it and done to it. Each subject has its own class, by whose name `game/map` calls it.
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
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Update() override;

    static inline const engine::Vec3 Camera_InitPos{7.5f, 8, 0};  // the first sight of the island

    static void OpenBaseCamp();  // the island as it was left

    // All that happens on the map by itself, while a chapter is paused.
    static void AllEntityTimerPause();
    static void AllEntityTimerRecovery();
};

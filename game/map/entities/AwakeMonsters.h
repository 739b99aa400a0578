#pragma once

#include <vector>

#include "engine/core/Owner.h"

class MapObject;
enum class QuitBuildingReason;

// Who of the player's monsters is awake and who sleeps. The island has room for so many that are awake: when there are
// more, some are sent to bed, and when there is room again, the fresh ones in the houses come out.
class AwakeMonsters {
public:
    static MapObject* GetOneMapObjectToSleep();  // the house with the fewest, null when there is none

    static void ControlMonsterLimit();  // once a frame; it has something to do after somebody came, went or lay down
    static void DelayTriggerControlMonsterLimit();

    // They are about to become something else: sleepers leave their houses, the others stop what they do.
    static void CallOutForMerge(const std::vector<engine::Ref<MapObject>>& monsters);

    // A monster is inside, or has left.
    static void Response_EnterSleepBuilding(MapObject& monster);
    static void Response_QuitSleepBuilding(MapObject& monster, QuitBuildingReason reason);
    static void MonsterEnterSleepBuilding(MapObject& monster);

    // On a map that has just been built: whose time was up meanwhile wakes, and comes out as far as there is room.
    static void InitializeAllSleepBuilding();
};

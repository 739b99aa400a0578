#pragma once

#include <vector>

#include "engine/core/Owner.h"

class MapObject;
enum class QuitBuildingReason;

// Decides which dragons are awake. PlayerModel::MonsterLimit says how many may be: when there are more, some are sent
// to bed; when there are fewer, sleepers that have strength left come out of their houses.
class AwakeMonsters {
public:
    static MapObject* GetOneMapObjectToSleep();  // the house with the fewest dragons; null when there is no house

    // Enforces the limit. Called in every frame, but works only after a call of DelayTriggerControlMonsterLimit.
    static void ControlMonsterLimit();
    static void DelayTriggerControlMonsterLimit();

    // Prepares dragons for a merge or an evolution: sleepers leave their houses, the others stop what they do.
    static void CallOutForMerge(const std::vector<engine::Ref<MapObject>>& monsters);

    // Called when a dragon has fallen asleep in a house, and when it leaves the house.
    static void Response_EnterSleepBuilding(MapObject& monster);
    static void Response_QuitSleepBuilding(MapObject& monster, QuitBuildingReason reason);
    // Puts the dragon on the list of sleepers. Called on its own for dragons that are asleep in the saved game.
    static void MonsterEnterSleepBuilding(MapObject& monster);

    // For a map that has just been built: wakes the dragons whose sleep ended while the player was away. As many come
    // out as the limit allows.
    static void InitializeAllSleepBuilding();
};

#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/Math.h"

class MapGrid;
class MapObject;
enum class StatusName;

// What a monster can do at a target.
enum class BehaviourOfObjects { None, NormalAttack, PlunderAttack, Pollute, Collect, Build, Sleep, Transport };

// Finds work for monsters, and monsters for work.
class MonsterWork {
public:
    static BehaviourOfObjects CalculateBehaviour(const MapObject& item, const MapObject& targetObject);
    static BehaviourOfObjects WorkAt(const MapObject& place);  // for a dragon that carries nothing
    static StatusName FirstStepOf(BehaviourOfObjects work);
    // The text id of the order that the player can give there: Attack, Harvest or Build; 0 for none.
    static int32_t OrderText(const MapObject& place);

    // ---- targets for idle monsters, picked at random. Null if there is none, and sometimes although there is one,
    // because the number of attempts is limited.
    static MapObject* GetOneMapObjectToAttackForMonster();
    static MapObject* GetOneMapObjectToAttackForZombies();
    static MapObject* GetOneMapObjectToPollute();
    static MapObject* GetOneMapObjectToBuild();
    static MapObject* GetOneMapObjectToCollect();
    static MapObject* GetOneMapObjectToCollect(engine::Vec3 worldPos);  // the nearest, not a random one

    // The dragon to send to the target: one that is on its way to harvest there already, or else one whose state comes
    // first in `order`. Dragons in other states, and those that the player has already sent somewhere, are left alone.
    static MapObject* FirstToCall(const std::vector<MapObject*>& monsters, std::span<const StatusName> order,
                                  const MapObject& target);
    static MapObject* GetOneMonsterForDoubleClick(const MapObject& target);
    static bool CallTo(MapObject& target);  // sends an available dragon there, or tells the player that there is none

    static int32_t GetHaverstAndTransporstMonsterCount();  // dragons that harvest or still carry what they got
    static bool CanAudoCollect();  // whether there are more free cells than dragons that harvest or carry something

    // Called when the player has put a dragon down on a cell: it begins to work at the object there, if it can.
    static void DropMonster(MapObject& monster, const MapGrid& cell);
};

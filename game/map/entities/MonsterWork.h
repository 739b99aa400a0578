#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/Math.h"

class MapGrid;
class MapObject;
enum class StatusName;

// What a monster does with something.
enum class BehaviourOfObjects { None, NormalAttack, PlunderAttack, Pollute, Collect, Build, Sleep, Transport };

// Finds work for monsters, and monsters for work.
class MonsterWork {
public:
    static BehaviourOfObjects CalculateBehaviour(const MapObject& item, const MapObject& targetObject);
    static BehaviourOfObjects WorkAt(const MapObject& place);  // of the player's monsters, who carry nothing
    static StatusName FirstStepOf(BehaviourOfObjects work);
    // The id of the word for what the player can have done there, 0 for nothing.
    static int32_t OrderFor(const MapObject& place);

    // ---- null when there is none, or the draw missed it
    static MapObject* GetOneMapObjectToAttackForMonster();
    static MapObject* GetOneMapObjectToAttackForZombies();
    static MapObject* GetOneMapObjectToPollute();
    static MapObject* GetOneMapObjectToBuild();
    static MapObject* GetOneMapObjectToCollect();
    static MapObject* GetOneMapObjectToCollect(engine::Vec3 worldPos);  // the nearest

    // Whoever is on the way to the target already, or else one whose state comes first in the order. Others don't come.
    static MapObject* FirstToCall(const std::vector<MapObject*>& monsters, std::span<const StatusName> order,
                                  const MapObject& target);
    static MapObject* GetOneMonsterForDoubleClick(const MapObject& target);
    static bool CallTo(MapObject& target);  // for the player, who is told when nobody is free

    static int32_t GetHaverstAndTransporstMonsterCount();  // who harvest, or still carry what they got

    // The player has put a monster down over something: it shall work there.
    static void DropMonster(MapObject& monster, const MapGrid& cell);
};

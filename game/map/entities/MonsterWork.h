#pragma once
#include <cstdint>

#include "engine/core/Math.h"

class MapGrid;
class MapObject;

// What a monster does with something.
enum class BehaviourOfObjects { None, NormalAttack, PlunderAttack, Pollute, Collect, Build, Sleep, Transport };

// Finds work for monsters, and monsters for work.
class MonsterWork {
public:
    static BehaviourOfObjects CalculateBehaviour(const MapObject& item, const MapObject& targetObject);

    // ---- null when there is none, or the draw missed it
    static MapObject* GetOneMapObjectToAttackForMonster();
    static MapObject* GetOneMapObjectToAttackForZombies();
    static MapObject* GetOneMapObjectToPollute();
    static MapObject* GetOneMapObjectToBuild();
    static MapObject* GetOneMapObjectToCollect();
    static MapObject* GetOneMapObjectToCollect(engine::Vec3 worldPos);       // the nearest
    static MapObject* GetOneMonsterForDoubleClick(const MapObject& target);  // rather one that has nothing to do

    static int32_t GetHaverstAndTransporstMonsterCount();  // who harvest, or still carry what they got

    // The player has put a monster down over something: it shall work there.
    static void DropMonster(MapObject& monster, const MapGrid& cell);
};

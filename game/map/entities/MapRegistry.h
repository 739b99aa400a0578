#pragma once
#include <string>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"

class MapObject;
namespace engine {
class Node;
}

// Every object of the loaded map by what it is, and the pools that they come from and return to. A new object is in a
// list before anybody hears of it, and out of it before it is gone.
class MapRegistry {
public:
    using ObjectList = std::vector<MapObject*>;

    // ---- coming and going. -1 gives a monster the next free number; null when there is no such object.
    static MapObject* CreateMapObject(int32_t id, int32_t onlyId = -1);
    static void RecycleEntityMapObject(MapObject* object);
    // Raised by these two, in that order with the objects' own lists up to date.
    static engine::Event<MapObject*>& Event_MapObjectOutPool();
    static engine::Event<MapObject*>& Event_MapObjectReturnPool();
    static engine::Event<MapObject*>& Event_MapObjectRemove();  // right before it goes into its pool

    static void RemoveALLMapObjectByID(const std::vector<int32_t>& ids);  // off the map, and the server hears of it

    // Out of the pool and set up by its row, but on no list; and back from there.
    static MapObject* GetInstanceById(int32_t id);
    static void RecyleEntityMapObjectToPool(MapObject* object);

    // For renderers: a template named by a number is a map object, every other a piece of land without a row.
    static engine::Node* GetTileObjectFromPool(const std::string& templateName);
    static void PutTileObjectIntoPool(engine::Node* node);

    // ---- the lists, in the order of creation. Copy one before removing what is on it.
    static const engine::Dict<int32_t, ObjectList>& EntityMapObjectDic();        // what is saved, by id
    static const engine::Dict<int32_t, ObjectList>& NoSaveEntityMapObjectDic();  // the rest, by id
    static const engine::Dict<int32_t, MapObject*>& AllBaseCampMonsterDic();     // the island's, by their numbers
    static ObjectList GetAllMonster();                                           // those
    static const ObjectList* GetMapObjectEntityListByID(int32_t id);             // null before the first one
    static const ObjectList* GetNoSaveMapObjectEntityListByID(int32_t id);
    static MapObject* GetMapObjectEntityByID(int32_t id);                // the first, null when there is none
    static int32_t GetMapObjectEntityCountByID(int32_t id);              // saved ones, all of whose cells are cured
    static int32_t GetMapObjectEntityCountByObjectType(int32_t typeId);  // likewise
    static int32_t GetSaveEntityMapObjectCount(int32_t typeId);       // by the leading digits of their ids, on any land
    static int32_t GetAllMonsterFromBaseCampCache(int32_t portalId);  // the id of one that may come out of a portal
    static ObjectList GetBothMapObjectEntityByObjectType();           // the loot balls

    // ---- who does what. Objects join and leave with their land: jobs on the ground are only had on cured cells.
    static const ObjectList& ActiveMonsterList();  // awake
    static const ObjectList& SleepMonsterList();
    static const ObjectList& ZombieList();
    static const ObjectList& MonsterHaverstList();  // monsters can harvest there
    static const ObjectList& FoundationList();
    static const ObjectList& SleepBuildingList();
    static const ObjectList& MonsterAttackList();  // to be destroyed by the player's monsters
    static const ObjectList& EnemyAttackList();    // and by evil ones
    static const ObjectList& ExchangeActivityItemList();
    static bool LieDown(MapObject* monster);  // from those that are awake to those that sleep; no when it was not there
    static bool GetUp(MapObject* monster);
    static void RecordMapObjectWhenLoadMap(MapObject* object);
    static void RecordMapObjectWhenGameProcess(MapObject* object);  // when it appeared, or its land changed

    static MapObject* GetEnemyInstance();  // any evil monster that lives, else null

    static void UpdateMapObjects();  // once a frame: their states and jobs go on, while the server hears of it

    // ---- the player's monsters. Building a map and taking it away count as no progress.
    static engine::Event<MapObject*>& Event_AddMonsterWhenGameProgress();
    static engine::Event<MapObject*>& Event_RemoveMonsterWhenGameProgress();
    static engine::Event<>& Event_AllMonsterSleep();  // the last one lay down
    static void MonsterRelatedUpdate();               // those that came together make room for each other
    static int32_t BiologicalPower();                 // of all on the island
    static engine::Event<int32_t>& Event_BiologicalPowerChange();
    static int32_t MonsterOnlyStartId();               // the number of the next new monster
    static void ReserveMonsterOnlyId(int32_t onlyId);  // no new monster gets it
};

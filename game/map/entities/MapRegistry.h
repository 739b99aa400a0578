#pragma once
#include <string>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"

class MapObject;
namespace engine {
class Node;
}

// All objects of the loaded map, in lists by id and by what they do, and the pools from which they come. An object is
// on its lists before the events tell of it, and off them before it returns to its pool.
class MapRegistry {
public:
    using ObjectList = std::vector<MapObject*>;

    // ---- creation and removal. `onlyId` is a dragon's unique number, -1 the next free one. Null when no table row or
    // template has the id.
    static MapObject* CreateMapObject(int32_t id, int32_t onlyId = -1);
    static void RecycleEntityMapObject(MapObject* object);
    // The first is raised by CreateMapObject, the second by RecycleEntityMapObject, with the lists up to date.
    static inline engine::GameEvent<MapObject*> Event_MapObjectOutPool;
    static inline engine::GameEvent<MapObject*> Event_MapObjectReturnPool;
    static inline engine::GameEvent<MapObject*> Event_MapObjectRemove;  // right before any object returns to its pool

    static void RemoveALLMapObjectByID(const std::vector<int32_t>& ids);  // and reports it to the server

    // For the fighters of a war, which are on no list. GetInstanceById takes an object out of its pool and sets it up
    // by its row; RecyleEntityMapObjectToPool puts it back.
    static MapObject* GetInstanceById(int32_t id);
    static void RecyleEntityMapObjectToPool(MapObject* object);

    // For the layers of the map. A template named by a number makes a map object, any other a piece of land without a
    // table row.
    static engine::Node* GetTileObjectFromPool(const std::string& templateName);
    static void PutTileObjectIntoPool(engine::Node* node);

    // ---- the lists, in the order of creation. Copy a list before you remove objects that are on it.
    static const engine::Dict<int32_t, ObjectList>& EntityMapObjectDic();        // saved objects, by id
    static const engine::Dict<int32_t, ObjectList>& NoSaveEntityMapObjectDic();  // all others but orbs, by id
    static const engine::Dict<int32_t, MapObject*>& AllBaseCampMonsterDic();     // the island's, by unique number
    static ObjectList GetAllMonster();                                           // the same dragons
    static const ObjectList* GetMapObjectEntityListByID(int32_t id);             // null or empty when there is none
    static const ObjectList* GetNoSaveMapObjectEntityListByID(int32_t id);
    static MapObject* GetMapObjectEntityByID(int32_t id);  // the first of the saved ones; null when there is none
    // Saved objects on cured land or without cells, by id and by type.
    static int32_t GetMapObjectEntityCountByID(int32_t id);
    static int32_t GetMapObjectEntityCountByObjectType(int32_t typeId);
    // Saved objects on any land whose ids begin with `typeId`, followed by two more digits.
    static int32_t GetSaveEntityMapObjectCount(int32_t typeId);
    static int32_t GetAllMonsterFromBaseCampCache(int32_t portalId);  // a random dragon's id for this portal to spawn
    static ObjectList GetBothMapObjectEntityByObjectType();           // the loot balls

    // ---- lists by what objects do. An object on cells is on them only while all its cells are cured.
    static const ObjectList& ActiveMonsterList();  // the dragons that are awake
    static const ObjectList& SleepMonsterList();
    static const ObjectList& ZombieList();          // evil monsters
    static const ObjectList& MonsterHaverstList();  // objects that dragons can harvest
    static const ObjectList& FoundationList();
    static const ObjectList& SleepBuildingList();
    static const ObjectList& MonsterAttackList();  // targets of dragons
    static const ObjectList& EnemyAttackList();    // targets of evil monsters
    static const ObjectList& ExchangeActivityItemList();
    // Move a dragon to the list of sleepers, and back to that of active ones. False when it was not on the other list.
    static bool LieDown(MapObject* monster);
    static bool GetUp(MapObject* monster);
    // Bring these lists up to date: for an object of a map that is being loaded, and while the map is played, when an
    // object has appeared or its land was cured or died.
    static void RecordMapObjectWhenLoadMap(MapObject* object);
    static void RecordMapObjectWhenGameProcess(MapObject* object);

    static MapObject* GetEnemyInstance();    // a random evil monster that lives, or null
    static bool CheckMapHasEnemyProducer();  // whether an enemy totem has appeared since the game began

    static void UpdateMapObjects();  // once a frame: lets all objects act, but only while the game is connected

    // ---- dragons. The first two events stay silent while a map is built or cleared.
    static inline engine::GameEvent<MapObject*> Event_AddMonsterWhenGameProgress;
    static inline engine::GameEvent<MapObject*> Event_RemoveMonsterWhenGameProgress;
    static inline engine::GameEvent<> Event_AllMonsterSleep;  // no dragon is awake any more
    // Once a frame: scatters monsters that appeared together, and warns the player when there are too many dragons.
    static void MonsterRelatedUpdate();
    static int32_t BiologicalPower();  // the dragon power of the whole island
    static inline engine::GameEvent<int32_t> Event_BiologicalPowerChange;
    static int32_t MonsterOnlyStartId();               // the unique number of the next new dragon
    static void ReserveMonsterOnlyId(int32_t onlyId);  // new dragons get higher numbers than this
};

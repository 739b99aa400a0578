#include "game/map/entities/MapRegistry.h"

#include <network.pb.h>

#include <span>

#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/core/ComponentPool.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapTemplates.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/MapBuild.h"
#include "game/map/MapData.h"
#include "game/map/records/ObjectReport.h"
#include "game/map/saves/SaveInTime.h"
#include "game/net/NetMgr.h"
#include "game/net/panels/NetErrorUICtrl.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Dict;
using engine::Node;

namespace {

using ObjectList = MapRegistry::ObjectList;

struct State {
    Dict<int32_t, std::unique_ptr<ComponentPool<MapObject>>> entityPoolDict;
    Dict<std::string, std::unique_ptr<SceneObjectPool>> terrainTurfPoolDict;  // by template
    Dict<const Node*, SceneObjectPool*> poolOfTerrain;

    Dict<int32_t, ObjectList> entityMapObjectDic, noSaveEntityMapObjectDic;
    Dict<int32_t, MapObject*> allBaseCampMonsterDic;
    ObjectList activeMonsterList, sleepMonsterList, zombieList, monsterHarvestList, foundationList, sleepBuildingList,
        monsterAttackList, enemyAttackList, exchangeActivityItemList;

    int32_t monsterOnlyStartId = 1;
    int32_t biologicalPower = 0;
    size_t monstersBefore = 0;                      // on the island in the last frame
    std::vector<engine::Ref<MapObject>> newcomers;  // monsters that appeared in this frame
    std::vector<engine::Ref<MapObject>> updating;
};
engine::PerGame<State> S;

// One of the lists that sort objects by what they do, and the test whether an object belongs on it.
struct Role {
    ObjectList State::* list;
    bool (*fits)(const MapObject&);
};
constexpr Role rolesOnCuredLand[] = {
    {&State::monsterHarvestList, [](const MapObject& o) { return o.BasicData().canHarvest; }},
    {&State::foundationList, [](const MapObject& o) { return o.ObjectType() == MapObject::Foundation_ObjectType; }},
    {&State::sleepBuildingList,
     [](const MapObject& o) { return o.ObjectType() == MapObject::SleepBuilding_ObjectType; }},
    {&State::monsterAttackList,
     [](const MapObject& o) { return o.GetDestructType() == DestructType::DestroyedByAlly; }},
    {&State::enemyAttackList, [](const MapObject& o) { return o.GetDestructType() == DestructType::DestroyedByEnemy; }},
    {&State::exchangeActivityItemList, [](const MapObject& o) { return o.Id() == MapObject::OBJECT_ID_EXCHANGE_ITEM; }},
};
constexpr Role rolesAnywhere[] = {
    {&State::activeMonsterList, [](const MapObject& o) { return o.IsMonster(); }},
    {&State::zombieList, [](const MapObject& o) { return o.IsZombies(); }},
    {&State::monsterAttackList, [](const MapObject& o) { return o.IsZombies(); }},
};

void AddIfMissing(ObjectList& list, MapObject* object)
{
    if (std::ranges::find(list, object) == list.end()) list.push_back(object);
}

void JoinRoles(MapObject* object, std::span<const Role> roles)
{
    for (const Role& role : roles) {
        if (role.fits(*object)) AddIfMissing(S().*role.list, object);
    }
}

void LeaveRoles(MapObject* object, std::span<const Role> roles)
{
    for (const Role& role : roles) std::erase(S().*role.list, object);
}

int32_t PowerOf(const MapObject& monster)
{
    const MonsterAttributesData* attributes = TableDataMgr::GetSingleMonsterAttributesData(monster.Id());
    return attributes ? attributes->dragonPower : 0;
}

void ChangeBiologicalPower(int32_t change)
{
    S().biologicalPower += change;
    MapRegistry::Event_BiologicalPowerChange().RaiseToAll(S().biologicalPower);
}

bool MonstersHaveNumbers() { return OnIsland() || InFestival(); }

// Saves and reports name a dragon by its unique number, so no two may share one.
void Number(MapObject* monster, int32_t onlyId)
{
    if (onlyId != -1 && S().allBaseCampMonsterDic.Contains(onlyId)) {
        Debug::LogErrorFormat("Two monsters have the number {0}; one of them gets another", onlyId);
        onlyId = -1;
    }
    monster->monsterOnlyId = onlyId == -1 ? S().monsterOnlyStartId++ : onlyId;
    SaveInTime::UpdateMonsterTable(monster->monsterOnlyId, monster);
    if (!OnIsland()) return;
    S().allBaseCampMonsterDic[monster->monsterOnlyId] = monster;
    ChangeBiologicalPower(PowerOf(*monster));
}

// Returns false for an object that has to be saved but is on no list.
bool Unregister(MapObject* object)
{
    auto& lists = object->BasicData().save ? S().entityMapObjectDic : S().noSaveEntityMapObjectDic;
    ObjectList* list = lists.Find(object->Id());
    size_t found = list ? std::erase(*list, object) : 0;
    if (!found && object->BasicData().save) {
        for (const MapGrid* cell : object->staticMapGridList) Debug::LogFormat("所在格子{0}", cell->point.ToString());
        Debug::LogErrorFormat("The object {0} has to be saved, but is on no list", object->Id());
        return false;
    }
    LeaveRoles(object, rolesOnCuredLand);
    LeaveRoles(object, rolesAnywhere);
    std::erase(S().sleepMonsterList, object);
    if (!object->monsterOnlyId) return true;
    SaveInTime::UpdateMonsterTable(object->monsterOnlyId, nullptr);
    if (S().allBaseCampMonsterDic.Remove(object->monsterOnlyId)) ChangeBiologicalPower(-PowerOf(*object));
    return true;
}

// Whether objects appear and disappear because the player plays, and not because a map is built or cleared.
bool IsProgress() { return !MapBuild::IsMapInitialzeLoading() && !MapBuild::IsMapClearing(); }

void ChangeCeilings(const MapObject& storehouse, int32_t sign)
{
    const BuildingAttributesData* building = TableDataMgr::GetSingleBuildingAttributesData(storehouse.Id());
    if (!building) return;
    if (storehouse.ObjectType() == MapObject::GoldBuilding_ObjectType) {
        PlayerModel::ChangePlayerData(PlayerDataType::GoldCeiling, sign * building->coinStorage);
    } else if (storehouse.ObjectType() == MapObject::StoneBuilding_ObjectType) {
        PlayerModel::ChangePlayerData(PlayerDataType::StoneCeiling, sign * building->stoneStorage);
    }
}

void WarnOfTooManyMonsters()
{
    constexpr int32_t tooManyTitle = 22900032, tooManyText = 22900033;
    int32_t most = ConstValueMgr::MostMonsters();
    if (most == 0 || int32_t(S().allBaseCampMonsterDic.Size()) <= most || UIMgr::IsOpen(UIDef::NetErrorUI)) return;
    auto* panel = UIMgr::ShowUI<NetErrorUICtrl>(UIDef::NetErrorUI);
    if (panel) panel->SetDrageFullTipDetail(L10NMgr::GetText(tooManyTitle), L10NMgr::GetText(tooManyText), nullptr);
}

bool IsCured(const MapObject& object) { return object.staticMapGridList.empty() || object.IsPurified(); }

template <class F>
int32_t CountPersistent(F fits)
{
    int32_t count = 0;
    for (const auto& [id, list] : S().entityMapObjectDic) {
        for (const MapObject* object : list) count += fits(*object);
    }
    return count;
}

}  // namespace

// ---- creation and removal

MapObject* MapRegistry::GetInstanceById(int32_t id)
{
    auto& pool = S().entityPoolDict[id];
    if (!pool) {
        std::string name = std::to_string(id);
        if (!MapTemplates::Exists(name)) {
            Debug::LogErrorFormat("There is no map object with the id {0}", id);
            S().entityPoolDict.Remove(id);
            return nullptr;
        }
        pool = std::make_unique<ComponentPool<MapObject>>(name);
        pool->Event_CreateInstance().Add([id](Node* made) { made->Get<MapObject>()->CreatInitializeTableData(id); });
    }
    MapObject* object = pool->GetInstanceActiveFalse();
    if (!object) return nullptr;
    object->InitializeTableData(id);
    object->node->SetActive(true);
    return object;
}

MapObject* MapRegistry::CreateMapObject(int32_t id, int32_t onlyId)
{
    MapObject* object = GetInstanceById(id);
    if (!object) return nullptr;
    bool isBought = UIMgr::IsOpen(UIDef::ShopUI);  // ShopDelivery plays the appearance effect of bought objects
    object->mapObjectSourcesType = isBought ? MapObejctSourcesType::ShopBuy : MapObejctSourcesType::NewGeneration;
    if (!isBought) object->animation.InitEffect();
    const MapObjectData& row = object->BasicData();
    if (row.save) {
        S().entityMapObjectDic[id].push_back(object);
    } else if (row.objectType != MapObject::OBJECT_TYPE_PURIFY_POWER) {
        S().noSaveEntityMapObjectDic[id].push_back(object);
    }
    if (row.save && object->IsMonster() && MonstersHaveNumbers()) Number(object, onlyId);
    JoinRoles(object, rolesAnywhere);
    Event_MapObjectOutPool().RaiseToAll(object);
    if (IsProgress() && row.detachGrid) Deeds::Tell({Deed::Gained, id});
    // Monsters that appear together are scattered, except in raids, which place their monsters themselves.
    bool makesRoom = object->IsMonster() || object->IsZombies();
    if (IsProgress() && makesRoom && !InRaid()) S().newcomers.push_back(object);
    if (IsProgress() && OnIsland()) {
        ChangeCeilings(*object, 1);
        if (object->IsMonster()) Event_AddMonsterWhenGameProgress().RaiseToAll(object);
    }
    object->ResetMemberVariables();
    // An object on cells does not know them yet; AddMapObjectOnGrid starts its jobs.
    if (!MapBuild::IsMapInitialzeLoading() && row.detachGrid) object->InitializeExtraGameData();
    if (IsProgress()) Deeds::Tell({Deed::Created, id});
    return object;
}

void MapRegistry::RecycleEntityMapObject(MapObject* object)
{
    if (!Unregister(object)) return;
    Event_MapObjectReturnPool().RaiseToAll(object);
    // Also while the island is being built: the limits from the server include all storehouses, so one that is removed
    // then has to be subtracted.
    if (OnIsland() && !MapBuild::IsMapClearing()) ChangeCeilings(*object, -1);
    if (OnIsland() && IsProgress() && object->IsMonster()) Event_RemoveMonsterWhenGameProgress().RaiseToAll(object);
    if (!MapBuild::IsMapClearing()) Deeds::Tell({Deed::Lost, object->Id()});
    RecyleEntityMapObjectToPool(object);
}

void MapRegistry::RecyleEntityMapObjectToPool(MapObject* object)
{
    Event_MapObjectRemove().RaiseToAll(object);
    object->ReturnPoolClearAssociation();
    S().entityPoolDict.At(object->Id())->RecycleInstance(object);
}

void MapRegistry::RemoveALLMapObjectByID(const std::vector<int32_t>& ids)
{
    ObjectReport report;
    ObjectList removed;
    for (int32_t id : ids) {
        for (const ObjectList* list : {GetNoSaveMapObjectEntityListByID(id), GetMapObjectEntityListByID(id)}) {
            if (list) removed.insert(removed.end(), list->begin(), list->end());
        }
    }
    for (MapObject* object : removed) {
        if (object->BasicData().save && object->IsGroundObject()) report.Remove(*object);
        MapPlacing::RemoveMapObjectEntity(*object);
    }
    report.Send(GameProto::OBJECT_ACT_TYPE_DELETE);
}

Node* MapRegistry::GetTileObjectFromPool(const std::string& templateName)
{
    if (std::optional<int32_t> id = engine::text::ToInt(templateName)) {
        MapObject* object = CreateMapObject(*id);
        return object ? object->node : nullptr;
    }
    auto& pool = S().terrainTurfPoolDict[templateName];
    if (!pool) pool = std::make_unique<SceneObjectPool>(templateName);
    Node* piece = pool->GetInstance();
    if (piece) S().poolOfTerrain[piece] = pool.get();
    return piece;
}

void MapRegistry::PutTileObjectIntoPool(Node* node)
{
    if (SceneObjectPool** pool = S().poolOfTerrain.Find(node)) {
        node->Get<MapObject>()->ClearObjectAttribute();
        (*pool)->RecycleInstance(node);
    } else {
        RecycleEntityMapObject(node->Get<MapObject>());
    }
}

// ---- the lists

const Dict<int32_t, ObjectList>& MapRegistry::EntityMapObjectDic() { return S().entityMapObjectDic; }
const Dict<int32_t, ObjectList>& MapRegistry::NoSaveEntityMapObjectDic() { return S().noSaveEntityMapObjectDic; }
const Dict<int32_t, MapObject*>& MapRegistry::AllBaseCampMonsterDic() { return S().allBaseCampMonsterDic; }

ObjectList MapRegistry::GetAllMonster()
{
    ObjectList all;
    for (const auto& [onlyId, monster] : S().allBaseCampMonsterDic) all.push_back(monster);
    return all;
}

const ObjectList* MapRegistry::GetMapObjectEntityListByID(int32_t id) { return S().entityMapObjectDic.Find(id); }

const ObjectList* MapRegistry::GetNoSaveMapObjectEntityListByID(int32_t id)
{
    return S().noSaveEntityMapObjectDic.Find(id);
}

MapObject* MapRegistry::GetMapObjectEntityByID(int32_t id)
{
    const ObjectList* list = GetMapObjectEntityListByID(id);
    return list && !list->empty() ? list->front() : nullptr;
}

int32_t MapRegistry::GetMapObjectEntityCountByID(int32_t id)
{
    return CountPersistent([id](const MapObject& object) { return object.Id() == id && IsCured(object); });
}

int32_t MapRegistry::GetMapObjectEntityCountByObjectType(int32_t typeId)
{
    return CountPersistent(
        [typeId](const MapObject& object) { return object.ObjectType() == typeId && IsCured(object); });
}

int32_t MapRegistry::GetSaveEntityMapObjectCount(int32_t typeId)
{
    return CountPersistent([typeId](const MapObject& object) { return object.Id() / 100 == typeId; });
}

int32_t MapRegistry::GetAllMonsterFromBaseCampCache(int32_t portalId)
{
    const MonsterPortalData* portal = TableDataMgr::GetSingleMonsterPortalData(portalId);
    if (!portal || portal->typeList.empty()) return 0;
    engine::Random& random = engine::Random::Shared();
    int32_t wanted = portal->typeList[size_t(random.Int(0, int32_t(portal->typeList.size())))];
    std::vector<int32_t> fitting, others;
    for (const MapObjectGameData& record : MapData::Island().objects.entityList) {
        const MonsterAttributesData* monster = TableDataMgr::GetSingleMonsterAttributesData(record.id);
        if (monster) (monster->type == wanted ? fitting : others).push_back(record.id);
    }
    constexpr int32_t stranger = 50302;  // for an island on which all dragons are of the wanted type
    if (others.empty()) return stranger;
    const std::vector<int32_t>& chosen = fitting.empty() ? others : fitting;
    return chosen[size_t(random.Int(0, int32_t(chosen.size())))];
}

ObjectList MapRegistry::GetBothMapObjectEntityByObjectType()
{
    ObjectList balls;
    for (const auto& [id, list] : S().entityMapObjectDic) {
        for (MapObject* object : list) {
            if (object->ObjectType() == MapObject::OBJECT_TYPE_TROPHY_BALL) balls.push_back(object);
        }
    }
    return balls;
}

// ---- lists by what objects do

const ObjectList& MapRegistry::ActiveMonsterList() { return S().activeMonsterList; }
const ObjectList& MapRegistry::SleepMonsterList() { return S().sleepMonsterList; }
const ObjectList& MapRegistry::ZombieList() { return S().zombieList; }
const ObjectList& MapRegistry::MonsterHaverstList() { return S().monsterHarvestList; }
const ObjectList& MapRegistry::FoundationList() { return S().foundationList; }
const ObjectList& MapRegistry::SleepBuildingList() { return S().sleepBuildingList; }
const ObjectList& MapRegistry::MonsterAttackList() { return S().monsterAttackList; }
const ObjectList& MapRegistry::EnemyAttackList() { return S().enemyAttackList; }
const ObjectList& MapRegistry::ExchangeActivityItemList() { return S().exchangeActivityItemList; }

bool MapRegistry::LieDown(MapObject* monster)
{
    S().sleepMonsterList.push_back(monster);
    return std::erase(S().activeMonsterList, monster);
}

bool MapRegistry::GetUp(MapObject* monster)
{
    if (!std::erase(S().sleepMonsterList, monster)) return false;
    S().activeMonsterList.push_back(monster);
    return true;
}

void MapRegistry::RecordMapObjectWhenLoadMap(MapObject* object)
{
    if (object->IsPurified()) JoinRoles(object, rolesOnCuredLand);
}

void MapRegistry::RecordMapObjectWhenGameProcess(MapObject* object)
{
    bool isGained = object->IsPurified();
    Deeds::Tell({isGained ? Deed::Gained : Deed::Lost, object->Id()});
    if (!isGained) return LeaveRoles(object, rolesOnCuredLand);
    JoinRoles(object, rolesOnCuredLand);
}

MapObject* MapRegistry::GetEnemyInstance()
{
    ObjectList enemies = S().zombieList;
    std::erase_if(enemies, [](const auto& one) { return one->body.CurrentHP() <= 0; });
    return enemies.empty() ? nullptr : enemies[size_t(engine::Random::Shared().Int(0, int32_t(enemies.size())))];
}

bool MapRegistry::CheckMapHasEnemyProducer()
{
    for (const auto& [id, pool] : S().entityPoolDict) {
        if (id / 100 == MapObject::OBJECT_TYPE_ENEMY_TOTEM) return true;
    }
    return false;
}

void MapRegistry::UpdateMapObjects()
{
    if (!IsProgress() || !NetMgr::IsOnline()) return;
    // A copy, for the step of an object may add and remove others.
    auto& updating = S().updating;
    updating.clear();
    for (const auto* lists : {&S().entityMapObjectDic, &S().noSaveEntityMapObjectDic}) {
        for (const auto& [id, objects] : *lists) updating.insert(updating.end(), objects.begin(), objects.end());
    }
    for (const engine::Ref<MapObject>& object : updating) {
        if (object && object->node->IsActiveInTree()) object->Step();
    }
}

// ---- dragons

void MapRegistry::MonsterRelatedUpdate()
{
    auto together = std::exchange(S().newcomers, {});
    // Warns only if there are more dragons than before. The warning asks the player to merge, and merges also create
    // dragons.
    size_t monsters = S().allBaseCampMonsterDic.Size();
    bool areMore = monsters > std::exchange(S().monstersBefore, monsters);
    if (areMore && !together.empty()) WarnOfTooManyMonsters();
    // Leaves out monsters that are gone already, and fighters, which their raid or war has placed.
    std::erase_if(together, [](const auto& one) { return !one || one->fight; });
    if (together.size() > 1) AnimMgr::PlayFloatingGeneralAnimatiom(together);
}

int32_t MapRegistry::BiologicalPower() { return S().biologicalPower; }
int32_t MapRegistry::MonsterOnlyStartId() { return S().monsterOnlyStartId; }

void MapRegistry::ReserveMonsterOnlyId(int32_t onlyId)
{
    S().monsterOnlyStartId = std::max(S().monsterOnlyStartId, onlyId + 1);
}

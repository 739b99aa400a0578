#include "game/features/evolution/EvolutionModel.h"

#include <network.pb.h>

#include <algorithm>

#include "engine/core/Game.h"
#include "engine/core/Routine.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/Request.h"
#include "game/purse/ComUtil.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Ref;
using ShowData = EvolutionMonsterShowInterfaceData;

namespace {

constexpr double flightOfTheIcons = 0.8;  // seconds between the tap and the request

struct State : engine::Owner {
    std::vector<EvolutionMonsterData> evolutionDict;
    int32_t currentSelectIndex = 0;
    bool isEvolving = false;
    Request request{ReloadIfLost::Yes};
};
engine::PerGame<State> S;

// The objects with this id on the island, without those that are reserved for a merge or another evolution.
std::vector<Ref<MapObject>> Available(int32_t id)
{
    std::vector<Ref<MapObject>> all;
    if (const auto* list = MapMgr::GetMapObjectEntityListByID(id)) {
        for (MapObject* one : *list) {
            if (one->currentMergeState != MergeState::MergeAnimation) all.push_back(one);
        }
    }
    return all;
}

void AddItem(GameProto::Evolve_monster_request& request, const Item& item)
{
    GameProto::Common_item& material = *request.add_remove_material();
    material.set_id(uint32_t(item.id));
    material.set_count(uint32_t(item.count));
}

void AddResult(GameProto::Evolve_monster_request& request, int32_t id)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    if (!row || !row->detachGrid) return request.set_add_material(uint32_t(id));
    GameProto::Monster_data& monster = *request.mutable_add_monster();
    monster.mutable_identity()->set_monster_id(uint32_t(id));
    monster.mutable_identity()->set_only_id(uint32_t(MapMgr::MonsterOnlyStartId()));  // the next free number
    monster.set_name(L10NMgr::GetText(row->name));
    if (const auto* powers = TableDataMgr::GetSingleMonsterAttributesData(id)) monster.set_ap(uint32_t(powers->ap));
}

// Fills in the request and returns the dragons that it names.
std::vector<Ref<MapObject>> Fill(GameProto::Evolve_monster_request& request, const ShowData& data)
{
    request.set_request_id(uint32_t(data.tableIndex));
    request.set_index(uint32_t(data.index));
    AddResult(request, data.addItem.id);
    std::vector<Ref<MapObject>> removeList;
    for (const Item& item : data.biologicalList) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(item.id);
        if (!row) AddItem(request, item);  // a currency
        if (!row || !row->detachGrid) continue;
        std::vector<Ref<MapObject>> chosen = Available(item.id);
        chosen.resize(std::min(chosen.size(), size_t(std::max(item.count, 0))));
        for (const Ref<MapObject>& monster : chosen) {
            auto& identity = *request.add_remove_monster()->mutable_identity();
            identity.set_monster_id(uint32_t(item.id));
            identity.set_only_id(uint32_t(monster->monsterOnlyId));
            removeList.push_back(monster);
        }
    }
    for (const Item& item : data.materailList) AddItem(request, item);
    return removeList;
}

bool AreAllThere(const std::vector<Ref<MapObject>>& monsters)
{
    return std::ranges::all_of(monsters, [](const auto& one) { return bool(one); });
}

void Report(int32_t cmdId, const ShowData& data)
{
    bool isActivity = cmdId == NetAPIDef::eCTS_CMD_ACT_EVOLVE_MONSTER;
    AnalyticsModel::UserDefineEvent(
        isActivity ? SelfEvent::EVOLUTIONARYSYSTEM_ACT_EVOLOV_SUCCEES : SelfEvent::EVOLUTIONARYSYSTEM_EVOLOV_SUCCEES,
        engine::ToText(data.addItem.id));
    for (const Item& item : data.materailList) {
        if (item.id != DirectModificationDataID::EvolutionaryMaterial) continue;
        AnalyticsModel::UserDefineEvent(
            isActivity ? SelfEvent::EVOLUTIONARYSYSTEM_ACT_CONSUME_MAT : SelfEvent::EVOLUTIONARYSYSTEM_CONSUME_MAT,
            engine::ToText(item.count));
    }
}

// The server has removed the dragons and materials of the request, and put the new dragon into a loot ball. The island
// does the same. If the player has left the island or a dragon is gone, the game is loaded again instead.
void Exchange(const ShowData& data, const std::vector<Ref<MapObject>>& removeList)
{
    if (!OnIsland() || !AreAllThere(removeList)) return NetMgr::ReloadNow();
    for (const Ref<MapObject>& monster : removeList) {
        // Drops what the dragon has harvested meanwhile, so that it stays on the island.
        monster->SwitchStatusToIdle();
        MapMgr::RecycleEntityMapObject(monster.Get());
    }
    for (const Item& item : data.biologicalList) {
        if (!TableDataMgr::GetSingleMapObjectData(item.id)) ComUtil::ChangeDirectModificationData(item.id, -item.count);
    }
    for (const Item& item : data.materailList) ComUtil::ChangeDirectModificationData(item.id, -item.count);
    TrophyBallMgr::AddTrophyBall(TrophyBallMgr::ViewCenter(),
                                 std::vector(size_t(std::max(data.addItem.count, 0)), data.addItem.id));
}

// A reserved dragon cannot be merged, given away or selected until the evolution is over.
void SetReserved(const std::vector<Ref<MapObject>>& monsters, bool reserved)
{
    for (const Ref<MapObject>& monster : monsters) {
        if (monster) monster->SetReserved(reserved);
    }
}

void EndEvolution(const ShowData& data, bool hasSucceeded)
{
    S().isEvolving = false;
    EvolutionModel::Event_EvolutionOver().Raise(data, hasSucceeded);
}

template <class Reply>
void Ask(int32_t cmdId, const GameProto::Evolve_monster_request& question, const ShowData& data,
         const std::vector<Ref<MapObject>>& removeList)
{
    auto answered = [=](const Reply&, Outcome outcome) {
        if (outcome != Outcome::Yes) {
            SetReserved(removeList, false);
            return EndEvolution(data, false);
        }
        Report(cmdId, data);
        Exchange(data, removeList);
        EndEvolution(data, true);
    };
    S().request.Send(&S(), cmdId, &question, answered);
}

engine::Routine StartEvolution(int32_t cmdId, ShowData data)
{
    GameProto::Evolve_monster_request question;
    std::vector<Ref<MapObject>> removeList = Fill(question, data);
    SetReserved(removeList, true);
    co_await engine::Seconds{flightOfTheIcons};
    if (!AreAllThere(removeList)) {
        SetReserved(removeList, false);
        EndEvolution(data, false);
        co_return;
    }
    MapMgr::CallOutForMerge(removeList);
    SetReserved(removeList, true);  // again, because a dragon that goes through a door loses its reservation
    bool isActivity = cmdId == NetAPIDef::eCTS_CMD_ACT_EVOLVE_MONSTER;
    isActivity ? Ask<GameProto::Act_activity_data_response>(cmdId, question, data, removeList)
               : Ask<GameProto::Game_common_response>(cmdId, question, data, removeList);
}

}  // namespace

// ---- the list of evolutions

void EvolutionModel::InitDataFromTableData()
{
    auto& all = S().evolutionDict;
    if (!all.empty()) return;
    for (const MonsterEvolveData* row : TableDataMgr::GetAllMonsterEvolveDatas()) {
        const MapObjectData* target = TableDataMgr::GetSingleMapObjectData(row->target);
        if (target) all.push_back({target, row, TableDataMgr::GetSingleMonsterAttributesData(row->target)});
    }
    std::ranges::stable_sort(all, std::greater(), [](const EvolutionMonsterData& one) { return one.objData->rarity; });
}

const std::vector<EvolutionMonsterData>& EvolutionModel::CurrentSelectTagList() { return S().evolutionDict; }
int32_t EvolutionModel::CurrentSelectIndex() { return S().currentSelectIndex; }
void EvolutionModel::SetCurrentSelectIndex(int32_t index) { S().currentSelectIndex = index; }

const EvolutionMonsterData* EvolutionModel::CurrentEvolution()
{
    const auto& all = S().evolutionDict;
    const auto index = size_t(S().currentSelectIndex);
    return index < all.size() ? &all[index] : nullptr;
}

ShowData EvolutionModel::RecipeOf(const MonsterEvolveData& row)
{
    return {.biologicalList = ItemsOf(row.material),
            .materailList = ItemsOf(row.evolveMaterial),
            .tableIndex = row.id,
            .addItem = {row.target, 1}};
}

// ---- which evolutions are ready

int32_t EvolutionModel::AvailableCount(int32_t id)
{
    return TableDataMgr::GetSingleMapObjectData(id) ? int32_t(Available(id).size())
                                                    : ComUtil::GetDirectModificationDataCount(id);
}

bool EvolutionModel::CanEvolve(const ShowData& data)
{
    auto isThere = [](const Item& item) { return AvailableCount(item.id) >= item.count; };
    return std::ranges::all_of(data.biologicalList, isThere) && std::ranges::all_of(data.materailList, isThere);
}

bool EvolutionModel::IsReady(const EvolutionMonsterData& one) { return CanEvolve(RecipeOf(*one.evolveData)); }

bool EvolutionModel::CheckCanEvolution(const EvolutionMonsterData& one)
{
    auto isOnMap = [](const Item& item) { return TableDataMgr::GetSingleMapObjectData(item.id) != nullptr; };
    return IsReady(one) && std::ranges::all_of(ItemsOf(one.evolveData->material), isOnMap);
}

bool EvolutionModel::CanEvolution()
{
    const EvolutionMonsterData* chosen = CurrentEvolution();
    return chosen && CheckCanEvolution(*chosen);
}

void EvolutionModel::EvolutionStateChange() { Event_EvolutionTipStatus().Raise(); }

// ---- an evolution

bool EvolutionModel::Evolve(int32_t cmdId, const ShowData& data)
{
    State& s = S();
    if (s.isEvolving || !CanEvolve(data)) return false;
    s.isEvolving = true;
    s.Run(StartEvolution(cmdId, data));
    return true;
}

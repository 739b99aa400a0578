#include "game/features/handbook/MonsterIllustrationMsgModel.h"

#include <network.pb.h>

#include <algorithm>
#include <map>

#include "engine/assets/Settings.h"
#include "engine/core/Game.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/map/merge/MergeMgr.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/SharedLooks.h"

using Monsters = MonsterIllustrationMsgModel::Monsters;
using SortType = MonsterllustrationItemSortEnum;

namespace {

constexpr std::string_view showMergeKey = "ShowMerge";
constexpr size_t smallGroup = 3, largeGroup = 5;

struct State {
    Monsters currentOperatingMonsterList, allMapObject;
    SortType currentSelectSortType = SortType::Level;
    MonsterType currentSelectmonsterType = MonsterType::None;
    int32_t allDragonPower = 0;
    bool orderDer = false;  // true: ascending
};
engine::PerGame<State> S;

const MonsterAttributesData& AttributesOf(const MapObject& monster)
{
    static const MonsterAttributesData none;
    const MonsterAttributesData* known = monster.worker.Attributes();
    return known ? *known : none;
}

// The value to sort by, and a second one for dragons with equal values.
std::pair<int32_t, int32_t> SortKeys(const MapObject& monster, SortType type, bool ascending)
{
    int32_t id = monster.Id();
    switch (type) {
        case SortType::Power:
            return {AttributesOf(monster).fightingValue, ascending ? id : id % 100};  // id % 100 is usually the level
        case SortType::MonsterPower:
            return {AttributesOf(monster).dragonPower, id};
        case SortType::Rarity:
            return {monster.BasicData().rarity, id};
        case SortType::Level:
            return {monster.Level(), id};
    }
    return {};
}

void ForgetTheGone(Monsters& list)
{
    std::erase_if(list, [](const auto& monster) { return !monster; });
}

// Dragons of the highest level cannot merge.
bool MayMerge(const MapObject& monster) { return monster.BasicData().canMerge && !MergeMgr::IsLevelMax(monster.Id()); }

// The number of dragons of each kind that can merge, by object id.
std::map<int32_t, size_t> CountMergeable(const Monsters& list)
{
    std::map<int32_t, size_t> counts;
    for (const auto& monster : list) {
        if (monster && MayMerge(*monster)) counts[monster->Id()]++;
    }
    return counts;
}

void FilterCanMerge()
{
    Monsters& shown = S().currentOperatingMonsterList;
    auto counts = CountMergeable(shown);
    std::erase_if(shown, [&](const auto& monster) { return counts[monster->Id()] < smallGroup; });
}

}  // namespace

// ---- which dragons are shown, and in which order

void MonsterIllustrationMsgModel::InitData(const std::vector<MapObject*>& allMonster)
{
    State& s = S();
    s.allMapObject.clear();
    for (MapObject* monster : allMonster) {
        if (monster->currentMergeState != MergeState::MergeAnimation) s.allMapObject.push_back(monster);
    }
    s.orderDer = true;
    GetMonsterTypeData(s.currentSelectmonsterType, false);
}

void MonsterIllustrationMsgModel::GetAllMonsterData(bool isChangeOrderDer)
{
    GetMonsterTypeData(MonsterType::None, isChangeOrderDer);
}

void MonsterIllustrationMsgModel::GetMonsterTypeData(MonsterType type, bool isChangeOrderDer)
{
    State& s = S();
    s.currentSelectmonsterType = type;
    s.currentOperatingMonsterList.clear();
    s.allDragonPower = 0;
    ForgetTheGone(s.allMapObject);
    for (const auto& monster : s.allMapObject) {
        const MonsterAttributesData& attributes = AttributesOf(*monster);
        if (type != MonsterType::None && MonsterType(attributes.type) != type) continue;
        s.currentOperatingMonsterList.push_back(monster);
        s.allDragonPower += attributes.dragonPower;
    }
    if (ShowMerge()) FilterCanMerge();
    StartSort(s.currentSelectSortType, isChangeOrderDer);
}

void MonsterIllustrationMsgModel::StartSort(SortType sortType, bool isChangeOrderDer)
{
    State& s = S();
    s.currentSelectSortType = sortType;
    if (isChangeOrderDer) s.orderDer = !s.orderDer;
    ForgetTheGone(s.currentOperatingMonsterList);
    std::ranges::stable_sort(s.currentOperatingMonsterList, [&](const auto& a, const auto& b) {
        auto first = SortKeys(*a, sortType, s.orderDer), second = SortKeys(*b, sortType, s.orderDer);
        return s.orderDer ? first < second : second < first;
    });
}

const Monsters& MonsterIllustrationMsgModel::CurrentOperatingMonsterList() { return S().currentOperatingMonsterList; }
SortType MonsterIllustrationMsgModel::CurrentSelectSortType() { return S().currentSelectSortType; }
MonsterType MonsterIllustrationMsgModel::CurrentSelectmonsterType() { return S().currentSelectmonsterType; }
void MonsterIllustrationMsgModel::SetCurrentSelectmonsterType(MonsterType type) { S().currentSelectmonsterType = type; }
int32_t MonsterIllustrationMsgModel::AllDragonPower() { return S().allDragonPower; }

bool MonsterIllustrationMsgModel::ShowMerge() { return engine::Settings::GetInt(showMergeKey) == 1; }
void MonsterIllustrationMsgModel::SetShowMerge(bool on) { engine::Settings::Set(showMergeKey, int32_t(on)); }

// ---- merging

Monsters MonsterIllustrationMsgModel::GetOneMonsterMergeList(const MapObject& tagertMapObject)
{
    if (!MayMerge(tagertMapObject)) return {};
    Monsters group;
    for (const auto& monster : S().currentOperatingMonsterList) {
        if (!monster || monster->Id() != tagertMapObject.Id()) continue;
        bool isFirst = monster.Get() == &tagertMapObject;
        group.insert(isFirst ? group.begin() : group.end(), monster);
    }
    group.resize(group.size() >= largeGroup ? largeGroup : group.size() >= smallGroup ? smallGroup : 0);
    return group;
}

int32_t MonsterIllustrationMsgModel::GetOneMonsterCanMergeIndex()
{
    const Monsters& shown = S().currentOperatingMonsterList;
    auto counts = CountMergeable(shown);
    for (size_t wanted : {largeGroup, smallGroup}) {
        auto fits = [&](const auto& monster) { return monster && counts[monster->Id()] >= wanted; };
        auto found = std::ranges::find_if(shown, fits);
        if (found != shown.end()) return int32_t(found - shown.begin());
    }
    return -1;
}

int32_t MonsterIllustrationMsgModel::GetMergeMount()
{
    Monsters all;
    for (MapObject* monster : MapMgr::GetAllMonster()) {
        if (monster->currentMergeState != MergeState::MergeAnimation) all.push_back(monster);
    }
    size_t mount = 0;
    for (const auto& [id, count] : CountMergeable(all)) {
        if (count >= smallGroup) mount += count;
    }
    return int32_t(mount);
}

void MonsterIllustrationMsgModel::StartMergeMonster(const Monsters& mergeMonsterList)
{
    Monsters group = mergeMonsterList;
    ForgetTheGone(group);
    std::erase_if(group, [](const auto& one) { return one->currentMergeState == MergeState::MergeAnimation; });
    if (group.size() < smallGroup) return;
    MapMgr::CallOutForMerge(group);
    ObjectDrop::MergeFromAfar(group);
}

void MonsterIllustrationMsgModel::Rename(MapObject& monster, const std::string& name)
{
    monster.monsterName = name;
    GameProto::Monster_rename_event event;
    event.mutable_identity()->set_only_id(uint32_t(monster.monsterOnlyId));
    event.mutable_identity()->set_monster_id(uint32_t(monster.Id()));
    event.set_name(name);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_RENAME_MONSTER_NAME, &event);
}

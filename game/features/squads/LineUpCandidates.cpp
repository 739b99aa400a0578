#include "game/features/squads/LineUpCandidates.h"

#include <algorithm>

#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"

namespace {

constexpr size_t fewestPlaces = 7;  // empty cells fill the list up to this length

void StrongestFirst(std::vector<LineUpDragon>& dragons)
{
    std::ranges::stable_sort(dragons, std::greater(), [](const LineUpDragon& one) { return one->FightingValue(); });
}

}  // namespace

void LineUpCandidates::Rebuild()
{
    all.clear();
    for (const MapObject* monster : MapMgr::GetAllMonster()) {
        auto dragon = std::make_shared<PlunderLineUpData>();
        dragon->monsterdata = TableDataMgr::GetSingleMonsterAttributesData(monster->Id());
        if (!dragon->monsterdata) continue;  // this kind does not fight
        dragon->objectdata = &monster->BasicData();
        dragon->monsterOnlyId = monster->monsterOnlyId;
        dragon->monsterName = monster->KnownAs();
        all.push_back(std::move(dragon));
    }
    shown = all;
}

LineUp LineUpCandidates::Restore(std::vector<int32_t>& saved) const
{
    auto find = [&](int32_t onlyId) { return std::ranges::find(all, onlyId, &PlunderLineUpData::monsterOnlyId); };
    // Reserves all ids of the saved line-up. Otherwise a new dragon could get the id of one that has left the island,
    // and with it the place in the line-up.
    for (int32_t onlyId : saved) MapMgr::ReserveMonsterOnlyId(onlyId);
    std::erase_if(saved, [&](int32_t onlyId) { return onlyId && find(onlyId) == all.end(); });
    LineUp lineUp;
    for (size_t place = 0; place < std::min(saved.size(), lineUp.size()); place++) {
        if (saved[place]) lineUp[place] = *find(saved[place]);
    }
    return lineUp;
}

std::vector<int32_t> LineUpCandidates::Save(const LineUp& lineUp)
{
    std::vector<int32_t> saved;
    for (const LineUpDragon& dragon : lineUp) saved.push_back(dragon ? dragon->monsterOnlyId : 0);
    return saved;
}

bool LineUpCandidates::HasRoom(const LineUp& lineUp)
{
    auto most = std::min(lineUp.size(), MapMgr::AllBaseCampMonsterDic().Size());
    return size_t(CountOf(lineUp)) < most;
}

void LineUpCandidates::Show(MonsterType type, const LineUp& members)
{
    shownType = type;
    shown.clear();
    for (const LineUpDragon& member : members) {
        if (member) shown.push_back(member);
    }
    StrongestFirst(shown);
    std::vector<LineUpDragon> others;
    for (const LineUpDragon& one : all) {
        bool fits = type == MonsterType::None || one->Type() == type;
        if (fits && std::ranges::find(members, one) == members.end()) others.push_back(one);
    }
    StrongestFirst(others);
    shown.insert(shown.end(), others.begin(), others.end());
    shown.resize(std::max(shown.size(), fewestPlaces));
}

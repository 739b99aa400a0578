#include "game/map/loot/FreeDrops.h"

#include "engine/core/Random.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/purse/Currency.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

// The bit of NonObjectData::way for the map in play, and the name of the map in the log.
std::pair<int32_t, const char*> Place()
{
    if (OnIsland()) return {1, "大本营"};
    if (InChapter()) return {2, "普通关卡"};
    return {InFestival() ? 4 : 0, "重大节日活动"};
}

void Roll(const MapObject& mapObject, const NonObjectData& row)
{
    engine::Random& random = engine::Random::Shared();
    int32_t drawn = random.Int(0, 10000), count = random.Int(row.num.at(0), row.num.at(1) + 1);
    if (drawn > row.chance) return;
    std::optional<Currency> currency = Currency::Find(row.id);
    if (currency && currency->drop) currency->drop(row.id, count, mapObject);
}

}  // namespace

void FreeDrops::ExtraChanceOutputLogic(const MapObject& mapObject, NonObjectType action)
{
    constexpr int32_t firstLevel = 7;
    if (PlayerData::Level() < firstLevel) return;
    auto [place, name] = Place();
    for (const NonObjectData* row : TableDataMgr::GetAllNonObjectDatas()) {
        if (!(row->way & place)) continue;
        Debug::Log(name);
        if (row->way & int32_t(action)) Roll(mapObject, *row);
    }
}

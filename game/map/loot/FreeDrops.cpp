#include "game/map/loot/FreeDrops.h"

#include "engine/core/Random.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/shop/BackpackModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Currency.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

// The bit of NonObjectData::way for the map in play.
int32_t PlaceBit() { return OnIsland() ? 1 : InChapter() ? 2 : InFestival() ? 4 : 0; }

void Roll(const MapObject& mapObject, const NonObjectData& row)
{
    engine::Random& random = engine::Random::Shared();
    int32_t drawn = random.Int(0, 10000), count = random.Int(row.num.at(0), row.num.at(1) + 1);
    if (drawn > row.chance) return;
    if (row.id == DirectModificationDataID::ActivityTicket) {
        return MajorFestivalsLotteryModel::RequestGetTicket(mapObject, count);
    }
    std::optional<Currency> currency = Currency::Find(row.id);
    if (!currency || !currency->isInBackpack) return;
    BackpackModel::BackPackArticleAdd(row.id, count, MapMgr::GetWorldPosByPointCenter(mapObject.StaticPos()),
                                      mapObject.Id());
}

}  // namespace

void FreeDrops::ExtraChanceOutputLogic(const MapObject& mapObject, NonObjectType action)
{
    constexpr int32_t firstLevel = 7;
    if (PlayerData::Level() < firstLevel) return;
    for (const NonObjectData* row : TableDataMgr::GetAllNonObjectDatas()) {
        if (row->way & PlaceBit() && row->way & int32_t(action)) Roll(mapObject, *row);
    }
}

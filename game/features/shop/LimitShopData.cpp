#include "game/features/shop/LimitShopData.h"

#include "engine/core/Date.h"
#include "engine/core/Time.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Time;

namespace {

constexpr const char* DateForm = "M/d/yyyy H:mm:ss";

// The table row of these goods, or an empty row if an update has removed it.
const TimedShopData& RowOf(const LimitShopData& goods)
{
    static const TimedShopData none;
    const TimedShopData* row = TableDataMgr::GetSingleTimedShopData(goods.id);
    return row ? *row : none;
}

}  // namespace

int32_t LimitShopData::Price() const { return RowOf(*this).PriceAfter(buyCount); }
int32_t LimitShopData::CostIncrease() const { return RowOf(*this).costIncrease; }
int32_t LimitShopData::Currency() const { return RowOf(*this).currency; }

int64_t LimitShopData::EndTime() const
{
    return engine::ReadDate(DateForm, dateTime, Time::ZoneMinutes()).value_or(0) / 1000;
}

void LimitShopData::SetEndTime(int64_t seconds)
{
    dateTime = engine::FormatDate(DateForm, seconds * 1000, Time::ZoneMinutes());
}

#include "game/purse/ShopDelivery.h"

#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

using Goods = ShopDelivery::Goods;

namespace {

// The loot ball of a building site also stores which building will stand there.
MapObject* IntoBall(engine::Vec3 place, int32_t objectId, const BuildShopData* built)
{
    if (!built || !OnIsland()) {
        return TrophyBallMgr::AddTrophyBall(place, {objectId});
    }
    Point cell = MapMgr::GetPointByWorldPos(place);
    MapObjectGameData ball{.id = TrophyBallMgr::GetTrophyBallID(objectId), .x = cell.x, .y = cell.y};
    ball.object_list = {{.id = objectId, .shop_id = built->id}};
    return TrophyBallMgr::AddTrophyBallEntity(place, std::move(ball));
}

Goods Deliver(const MapObjectData& row, engine::Vec3 place, const BuildShopData* built)
{
    if (row.detachGrid) return {MapMgr::AddMapObjectOnPosition(place, row.id), ButItemStorageType::Floating};
    auto room = MapMgr::GetPlacableGrids(MapMgr::NearestCell(place), row);
    if (room.empty()) return {IntoBall(place, row.id, built), ButItemStorageType::TrophyBall};
    Goods goods{MapMgr::AddMapObjectOnGrid(room.front()->point, row.id), ButItemStorageType::InGrid,
                room.front()->point};
    if (goods && built) goods.object->foundation.InitialzieFoundationData(built->id, 0);
    return goods;
}

}  // namespace

Goods ShopDelivery::IncreaseReward(int32_t objectId, int32_t currency, int32_t price, const BuildShopData* built)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(objectId);
    const CameraGestureMgr* camera = CameraGestureMgr::Instance();
    if (!row || !camera || MapMgr::MapGrids().empty()) return {};
    if (price > 0 && !ComUtil::JugeDirectModificationEnough(currency, price)) return {};

    engine::Vec3 view = camera->CameraPosition();
    Goods goods = Deliver(*row, {view.x, view.y}, built);
    if (!goods) return {};
    if (price > 0) ComUtil::ChangeDirectModificationData(currency, -price);
    ComUtil::ShowPlaceOf(goods.object);  // on a full island, the nearest free cell may be out of view
    return goods;
}

MapObject* ShopDelivery::SellOnce(bool& isSold, int32_t objectId, int32_t count, int32_t currency, int32_t price)
{
    if (isSold || !OnIsland() || MapMgr::MapGrids().empty()) return nullptr;
    if (!ComUtil::JugeDirectModificationEnough(currency, price)) return nullptr;
    std::vector<int32_t> content(size_t(std::max(count, 1)), objectId);
    MapObject* ball = TrophyBallMgr::AddTrophyBall(TrophyBallMgr::INIT_POS, std::move(content));
    if (!ball) return nullptr;
    ComUtil::ShowPlaceOf(ball);
    isSold = true;  // before the price is paid, because the shop then shows its goods again
    ComUtil::ChangeDirectModificationData(currency, -price);
    return ball;
}

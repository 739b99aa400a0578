#include "game/features/activities/DailyRewardModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/RaidGrades.h"

using namespace GameProto;

namespace {

constexpr int32_t firstGiftId = MapObject::OBJECT_ID_DAILY_CHEST_ITEM;
constexpr DailyRewardData firstGift{.boxId = firstGiftId, .status = TREASURE_BOX_STATUS_FINISH};

struct State : Owner {
    DailyRewardData data;
};
PerGame<State> S;

void RefreshChestData()
{
    const RankData* grade =
        TableDataMgr::GetSingleRankData(std::max(RaidGrades::GetDuanIndex(PlayerData::TrophyCount()), 1));
    if (!grade) return;
    S().data.table_id = grade->id;
    S().data.boxId = grade->rankChest;
    DailyRewardModel::Event_DataInitialized().Raise();
}

void TakeOver(const DailyRewardData& data)
{
    State& s = S();
    s.CancelAll();
    s.data = data;
    auto refresh = [] {
        if (!DailyRewardModel::IsFirst()) RefreshChestData();
    };
    PlayerData::Event_TrophyCountChanged().Add(&s, refresh);
    refresh();  // the player's raid grade may have changed since the gift was saved
    DailyRewardModel::Event_DataInitialized().Raise();
}

// A loot ball on the first cell. The gift's only tap is recorded, as it is for a gift on a cell.
MapObject* PutIntoBall(int32_t gift)
{
    MapObjectGameData ball{.id = TrophyBallMgr::GetTrophyBallID(gift)};
    ball.object_list = {{.id = gift, .left_tap_count = 1, .tap_max_mount = 1}};
    return TrophyBallMgr::AddTrophyBallEntity(MapMgr::GetWorldPosByPoint(Point(0, 0)), std::move(ball));
}

// Reports that the player has taken the gift `id`, and which one comes next. `taken` is the gift on its cell, or, if
// `cell` is null, the loot ball that holds it.
void GetChestSendServer(int32_t id, const MapObject& taken, const MapGrid* cell)
{
    const DailyRewardData& next = S().data;
    Get_daily_box_event event;
    event.set_next_config_index(uint32_t(next.table_id));
    event.set_next_box_id(uint32_t(next.boxId));
    event.set_finish_time(uint64_t(next.finishTime));
    event.set_place(cell ? BOX_LAY_PLACE_CAMP : BOX_LAY_PLACE_FLOATING);
    Map_object_data* reported = event.mutable_object()->mutable_object();
    if (cell) {
        *event.mutable_object()->mutable_coord() = DataConvert::GetCoord(cell->point);
    } else {
        reported->set_id(uint32_t(taken.Id()));
        reported = reported->add_include_objects();
    }
    int32_t taps = cell ? taken.tap.ClickOutPutMaxMount() : 1;
    reported->set_id(uint32_t(id));
    reported->set_tap_max_mount(taps);
    reported->set_left_tap_count(taps);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_GET_DAILY_BOX, &event);
}

}  // namespace

void DailyRewardModel::InitializeLoadServerData(const Treasure_data& treasure)
{
    const Treasure_box_info& box = treasure.daily_box();
    if (!box.box_id()) return TakeOver(firstGift);
    TakeOver({.table_id = int32_t(box.config_index()),
              .boxId = int32_t(box.box_id()),
              .status = box.status(),
              .finishTime = int64_t(box.finish_time())});
}

void DailyRewardModel::InitializeLocalCacheData()
{
    DailyRewardData data = firstGift;
    for (auto row : LocalCache::LoadTable("daily_reward")) {
        data = {row["table_id"].Int(), row["box_id"].Int(), row["status"].Int(), row["finish_time"].Int64()};
    }
    TakeOver(data);
}

void DailyRewardModel::SaveDailyRewardData()
{
    const DailyRewardData& data = S().data;
    if (!data.boxId) return;
    LocalCache::Store().Run("REPLACE INTO daily_reward VALUES (1, ?, ?, ?, ?)", data.table_id, data.boxId, data.status,
                            data.finishTime);
}

const DailyRewardData& DailyRewardModel::Data() { return S().data; }
bool DailyRewardModel::IsFirst() { return S().data.boxId == firstGiftId; }

int32_t DailyRewardModel::SecondsLeft()
{
    const DailyRewardData& data = S().data;
    return data.status == TREASURE_BOX_STATUS_WAIT
               ? int32_t(std::max<int64_t>(data.finishTime - TimerMgr::GetSeconds(), 0))
               : 0;
}

bool DailyRewardModel::IsReady()
{
    const DailyRewardData& data = S().data;
    return data.status == TREASURE_BOX_STATUS_FINISH || (data.status == TREASURE_BOX_STATUS_WAIT && SecondsLeft() == 0);
}

MapObject* DailyRewardModel::Receive(engine::Vec3 boat)
{
    DailyRewardData& data = S().data;
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(data.boxId);
    if (!row || !IsReady()) return nullptr;
    std::vector<MapGrid*> room = MapMgr::GetPlacableGrids(Point(0, 0), *row);
    MapObject* gift = room.empty() ? PutIntoBall(row->id) : MapMgr::AddMapObjectOnGrid(room[0]->point, row->id);
    if (!gift) return nullptr;
    if (room.empty()) {
        ComUtil::ShowPlaceOf(gift);
    } else {
        AnimMgr::PlayMoveAnimation(*gift, boat, gift->node->WorldPosition());
    }

    data.status = TREASURE_BOX_STATUS_WAIT;
    data.finishTime = TimerMgr::GetSeconds() + REWARD_DELTA_TIME;
    RefreshChestData();
    GetChestSendServer(row->id, *gift, room.empty() ? nullptr : room[0]);
    return gift;
}

const RankData* DailyRewardModel::NextRankData() { return TableDataMgr::GetSingleRankData(S().data.table_id + 1); }

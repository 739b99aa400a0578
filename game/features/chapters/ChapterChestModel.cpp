#include "game/features/chapters/ChapterChestModel.h"

#include <network.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;

namespace {

struct State : Owner {
    Dict<int32_t, ChapterChestData> chapterChestDic;
};
PerGame<State> S;

int32_t SlotCount()
{
    int32_t most = 0;
    for (const VIPData* row : TableDataMgr::GetAllVIPDatas()) most = std::max(most, row->chestField);
    return most;
}

// Checks the time of the chest itself, because the slot may hold another chest by now.
void ChestUnlockTimerFinish(int32_t pos)
{
    const ChapterChestData* chest = S().chapterChestDic.Find(pos);
    if (chest && chest->state == ChapterChestState::Unlocking && chest->TimeLeft() < 1) {
        ChapterChestModel::ChangeState(ChapterChestState::Unlock, pos, 0);
    }
}

void StartUnlockTimer(ChapterChestData& chest)
{
    auto finished = [pos = chest.pos] { ChestUnlockTimerFinish(pos); };
    chest.delayTimer = TimerMgr::OpenOneTimerWithSecond(float(chest.TimeLeft()), Alive(&S(), finished));
}

}  // namespace

const TimedChestData* ChapterChestData::Data() const
{
    return state == ChapterChestState::Empty ? nullptr : TableDataMgr::GetSingleTimedChestData(id);
}

ChapterChestSlotState ChapterChestData::SlotState() const
{
    const VIPData* vip = TableDataMgr::GetSingleVIPData(PlayerData::VipLevel());
    return vip && pos < vip->chestField ? ChapterChestSlotState::Unlock : ChapterChestSlotState::Lock;
}

int32_t ChapterChestData::VipLevel() const
{
    for (const VIPData* row : TableDataMgr::GetAllVIPDatas()) {
        if (row->chestField > pos) return row->id;
    }
    return 0;
}

int32_t ChapterChestData::TimeLeft() const { return int32_t(std::max<int64_t>(timeStamp - TimerMgr::GetSeconds(), 0)); }

// ---- the slots

const Dict<int32_t, ChapterChestData>& ChapterChestModel::ChapterChestDic() { return S().chapterChestDic; }

static ChapterChestData* FreeSlot()
{
    for (auto& [pos, chest] : S().chapterChestDic) {
        bool isFree = chest.state == ChapterChestState::Empty && chest.SlotState() == ChapterChestSlotState::Unlock;
        if (isFree) return &chest;
    }
    return nullptr;
}

static bool Any(ChapterChestState state)
{
    return std::ranges::any_of(S().chapterChestDic, [&](const auto& slot) { return slot.second.state == state; });
}

bool ChapterChestModel::ChestSlotIsEmpty() { return FreeSlot(); }
bool ChapterChestModel::CanUnlocking() { return !Any(ChapterChestState::Unlocking); }
bool ChapterChestModel::HasUnlockableChest() { return Any(ChapterChestState::Unlock); }

int32_t ChapterChestModel::SecondsLeft()
{
    int32_t left = 0;
    for (const auto& [pos, chest] : S().chapterChestDic) {
        if (chest.state == ChapterChestState::Unlocking) left = chest.TimeLeft();
    }
    return left;
}

bool ChapterChestModel::CreateNewChest(int32_t chestId)
{
    ChapterChestData* slot = FreeSlot();
    if (slot) *slot = {.pos = slot->pos, .id = chestId, .state = ChapterChestState::Lock};
    Event_StateChange().Raise();
    return slot;
}

// ---- unlocking and opening

static void BeginUnlocking(ChapterChestData& chest)
{
    const VIPData* vip = TableDataMgr::GetSingleVIPData(PlayerData::VipLevel());
    float share = 1 - (vip ? vip->chestReduceRate : 0);
    chest.timeStamp = TimerMgr::GetSeconds() + int32_t(share * float(chest.Data()->unlockTime));
    chest.state = ChapterChestState::Unlocking;
    StartUnlockTimer(chest);

    Act_level_treasure_box_event event;
    event.set_type(ACT_TREASURE_BOX_TYPE_UNLOCK);
    event.set_index(uint32_t(chest.pos));
    event.set_finish_time(uint64_t(chest.timeStamp));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_ACT_TREASURE_BOX, &event);
}

// Puts the object onto a free cell, or else into a loot ball, and adds it to the report. Null when neither works.
static MapObject* LayDown(int32_t id, Act_level_treasure_box_event& event)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    if (!row) return nullptr;
    std::vector<MapGrid*> room = MapMgr::GetPlacableGrids(Point(0, 0), *row);
    if (MapObject* object = room.empty() ? nullptr : MapMgr::AddMapObjectOnGrid(room[0]->point, id)) {
        event.set_place(BOX_LAY_PLACE_CAMP);
        *event.mutable_object() = DataConvert::GetAddObjData(*object);
        return object;
    }
    event.set_place(BOX_LAY_PLACE_FLOATING);
    *event.mutable_object()->mutable_object() = DataConvert::GetMapObjectData(std::vector{id});
    return TrophyBallMgr::AddTrophyBall(Point(0, 0), {id});
}

static void Open(ChapterChestData& chest, int32_t diamonds)
{
    if (diamonds > PlayerData::CurrentGem()) return;
    int32_t content = chest.Data()->outputIndex;
    Act_level_treasure_box_event event;
    event.set_type(ACT_TREASURE_BOX_TYPE_GET);
    event.set_index(uint32_t(chest.pos));
    bool isOnIsland = OnIsland();
    if (isOnIsland) {
        const MapObject* laid = LayDown(content, event);
        if (!laid) return;
        UIMgr::HideUI(UIDef::AllActivityUI);
        CameraGestureMgr::Instance()->MoveCamera(laid->node->WorldPosition(), 0.2f);
    } else {
        event.set_place(BOX_LAY_PLACE_FLOATING);
        *event.mutable_object()->mutable_object() = DataConvert::GetMapObjectData(std::vector{content});
        TrophyBallMgr::BringHome(std::vector{content});
    }
    if (diamonds > 0) {
        event.set_diamond_count(uint32_t(diamonds));
        PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, -diamonds);
    }
    TimerMgr::CloseOneTimer(chest.delayTimer);
    chest.state = ChapterChestState::Empty;
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_ACT_TREASURE_BOX, &event);
    if (!isOnIsland) ChapterChestModel::Event_ShowUnlockAnim().Raise(content, chest.pos);
}

void ChapterChestModel::ChangeState(ChapterChestState state, int32_t pos, int32_t diamonds)
{
    ChapterChestData* chest = S().chapterChestDic.Find(pos);
    if (!chest || chest->state == state || !chest->Data()) return;
    switch (state) {
        case ChapterChestState::Unlocking:
            BeginUnlocking(*chest);
            break;
        case ChapterChestState::Unlock:
            AnalyticsModel::UserDefineEvent(
                diamonds > 0 ? SelfEvent::CHEST_UNLOCK_BY_DIAMOND : SelfEvent::CHEST_NORMAL_UNLOCK,
                engine::ToText(chest->id));
            chest->state = state;
            break;
        case ChapterChestState::Empty:
            Open(*chest, diamonds);
            break;
        case ChapterChestState::Lock:
            return;  // only CreateNewChest makes locked chests
    }
    Event_StateChange().Raise();
}

bool ChapterChestModel::OpenChest(int32_t pos)
{
    const ChapterChestData* chest = S().chapterChestDic.Find(pos);
    if (!chest || !chest->Data()) return true;
    // After a lost connection the timer may be late, but the clock is right.
    bool isReady = chest->state == ChapterChestState::Unlock ||
                   (chest->state == ChapterChestState::Unlocking && chest->TimeLeft() < 1);
    int32_t price = isReady ? 0 : chest->Data()->skipNeedDiamond;
    if (PlayerData::CurrentGem() < price) return false;
    ChangeState(ChapterChestState::Empty, pos, price);
    return true;
}

// ---- loading and saving

static void VariableReset()
{
    State& s = S();
    s.CancelAll();  // also ends the timers of an earlier login
    s.chapterChestDic = {};
    for (int32_t pos = 0; pos < SlotCount(); pos++) s.chapterChestDic[pos].pos = pos;
    // The VIP level decides which slots are unlocked.
    PlayerData::Event_VIPLevelChange().Add(&s, [](int32_t) { ChapterChestModel::Event_StateChange().Raise(); });
}

static void Restore(ChapterChestData kept)
{
    ChapterChestData* chest = S().chapterChestDic.Find(kept.pos);
    if (!chest) return;
    *chest = kept;
    if (chest->state != ChapterChestState::Unlocking) return;
    if (chest->TimeLeft() > 0) return StartUnlockTimer(*chest);
    chest->state = ChapterChestState::Unlock;
}

void ChapterChestModel::InitDataFromServer(const Level_treasure_box_info& info)
{
    VariableReset();
    for (int32_t pos = 0; pos < info.box_list_size(); pos++) {
        const Treasure_box_info& box = info.box_list(pos);
        Restore({.pos = pos,
                 .id = int32_t(box.config_index()),
                 .timeStamp = int64_t(box.finish_time()),
                 .state = box.is_empty() ? ChapterChestState::Empty : ChapterChestState(box.status())});
    }
}

void ChapterChestModel::InitDataFromCache()
{
    VariableReset();
    for (auto row : LocalCache::LoadTable("level_chest_data")) {
        Restore({row["pos"].Int(), row["id"].Int(), row["time_stamp"].Int64(), ChapterChestState(row["state"].Int())});
    }
}

void ChapterChestModel::RestartUnlockTimer()
{
    for (auto& [pos, chest] : S().chapterChestDic) {
        if (chest.state != ChapterChestState::Unlocking) continue;
        TimerMgr::CloseOneTimer(chest.delayTimer);
        chest.TimeLeft() > 0 ? StartUnlockTimer(chest) : ChestUnlockTimerFinish(pos);
    }
}

void ChapterChestModel::SaveChestData()
{
    for (const auto& [pos, chest] : S().chapterChestDic) {
        LocalCache::Store().Run("REPLACE INTO level_chest_data VALUES (?, ?, ?, ?)", pos, chest.id, chest.timeStamp,
                                chest.state);
    }
}

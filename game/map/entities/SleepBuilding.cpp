#include "game/map/entities/SleepBuilding.h"

#include <network.pb.h>

#include <algorithm>
#include <cmath>

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/MapBuild.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/CellRows.h"
#include "game/map/widgets/SleepSlider.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"

using Monsters = SleepBuilding::Monsters;

namespace {

constexpr double secondsForOneGem = 240;

bool IsTired(const MapObject* monster) { return monster->worker.CurrentAP() < 1; }

}  // namespace

// ---- the dragons

int32_t SleepBuilding::GetNeedSleepCount() const { return int32_t(std::ranges::count_if(SleeperList(), IsTired)); }

MapObject* SleepBuilding::FirstTired() const
{
    auto first = std::ranges::find_if(SleeperList(), IsTired);
    return first == SleeperList().end() ? nullptr : *first;
}

void SleepBuilding::IncreaseSleeper(MapObject& monster)
{
    sleepers.AddApproaching(monster);
    CalculateBuildingStatus();
}

void SleepBuilding::OpenSleepBuilding(MapObject& monster)
{
    sleepers.AddWorking(monster);
    CalculateBuildingStatus();
    if (IsTired(&monster) && !timer.IsOpen()) OpenTimer(TimerMgr::GetMillisecond() + GetSleepTimeSecond() * 1000ll);
    GameProto::Monster_enter_home_event report;
    report.set_timestamp(sleepTimeMillisecond);
    *report.mutable_coord() = DataConvert::GetCoord(object.StaticPos());
    *report.add_monster_list() = DataConvert::GetMonsterIdentityData(monster).value();
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_MONSTER_ENTER_HOME, &report);
    CellRows::UpdateMapObjectTable(object.StaticPos(), &object);
}

void SleepBuilding::RemoveOneSleeper(MapObject& monster)
{
    if (!sleepers.Remove(monster)) {
        Debug::LogErrorFormat("从龙巢{0}中移除龙ID{1}，唯一ID{2},但是不存在", object.node->Name(), monster.Id(),
                              monster.monsterOnlyId);
    }
    CalculateBuildingStatus();
    if (!FirstTired()) CloseSleepTimer();
}

void SleepBuilding::CalculateBuildingStatus()
{
    object.SetCurrentItemStatus(sleepers.Role(ItemStatus::SleepTarget, ItemStatus::SleepBuildingWorking));
}

// ---- leaving the house before the timer ends

// Lets out one dragon that is not tired: the one that came last.
void SleepBuilding::ClickSleepBuilding()
{
    for (MapObject* monster : Monsters(SleeperList().rbegin(), SleeperList().rend())) {
        if (IsTired(monster)) continue;
        monster->sleeper.ComeOut(QuitBuildingReason::ClickBuilding);
        Deeds::Tell({Deed::TapGave, object.Id()});
        return RequestServer_RecoverMonsterAP({{monster, true}});
    }
}

void SleepBuilding::ExitOneMonsterFromHome(MapObject& monster)
{
    monster.sleeper.ComeOut(QuitBuildingReason::ControlLimit);
    RequestServer_RecoverMonsterAP({{&monster, true}});
}

void SleepBuilding::RemoveSleeperForMerge(const Monsters& monsters)
{
    std::vector<Waking> out;
    for (MapObject* monster : monsters) {
        monster->sleeper.ComeOut(QuitBuildingReason::HandbookMerge);
        Debug::LogFormat("图鉴合成时从龙屋{0}里出来一条龙{1},是否出龙屋{2}", object.node->Name(), monster->Id(), true);
        out.push_back({monster, true});
    }
    RequestServer_RecoverMonsterAP(out);
}

void SleepBuilding::ClearAllSleeper()
{
    for (MapObject* monster : Monsters(sleepers.Approaching())) monster->SwitchStatus(StatusName::Idle);
    for (MapObject* monster : Monsters(SleeperList())) {
        monster->sleeper.quitReason = QuitBuildingReason::RecycleBuilding;
        monster->SwitchStatus(MapBuild::IsMapClearing() ? StatusName::Idle : StatusName::QuitHomeAnimation);
    }
    saved.clear();
    CloseSleepTimer();
}

// ---- time

int32_t SleepBuilding::GetSleepTimeSecond() const
{
    const BuildingAttributesData* row = TableDataMgr::GetSingleBuildingAttributesData(object.Id());
    const VIPData* vip = TableDataMgr::GetSingleVIPData(PlayerData::VipLevel());
    int32_t time = row ? row->time : 0;
    return std::max(time - int32_t(float(time) * (vip ? vip->sleepTimeReduceRate : 0)), 1);
}

void SleepBuilding::OpenTimer(int64_t due)
{
    sleepTimeMillisecond = due;
    timer.Start(std::max(float(due - TimerMgr::GetMillisecond()) / 1000, 0.001f));
    if (slider) return;
    slider = SleepSlider::Show(object);
    VFXMgr::PlayMonsterSleepingVFX(object, slider->node);
}

void SleepBuilding::CloseSleepTimer()
{
    timer.Stop();
    sleepTimeMillisecond = nobody;
    if (!slider) return;
    VFXMgr::RemoveMonsterSleepingVFX(object);
    slider->Hide();
}

// Wakes one dragon, and one more for each sleep time that has passed since the timer was due: the game may have been in
// the background for a night.
void SleepBuilding::Response_SleepTimeOver()
{
    int64_t late = std::max<int64_t>(TimerMgr::GetMillisecond() - sleepTimeMillisecond, 0);
    CloseSleepTimer();
    std::vector<Waking> woken;
    for (int64_t more = late / (GetSleepTimeSecond() * 1000ll); more >= 0; more--) {
        MapObject* monster = FirstTired();
        if (!monster) break;
        monster->sleeper.SleepSucceed(QuitBuildingReason::TimeOver, true, false);
        woken.push_back({monster, true});
    }
    OpenNextTimer();
    RequestServer_RecoverMonsterAP(woken);
}

// Starts the timer for the next tired dragon, with its whole sleep time.
void SleepBuilding::OpenNextTimer()
{
    if (FirstTired()) OpenTimer(TimerMgr::GetMillisecond() + GetSleepTimeSecond() * 1000ll);
}

void SleepBuilding::RequestServer_RecoverMonsterAP(const std::vector<Waking>& list, int32_t gems)
{
    if (list.empty()) return;
    GameProto::Monster_exit_home_event report;
    report.set_timestamp(sleepTimeMillisecond);
    *report.mutable_coord() = DataConvert::GetCoord(object.StaticPos());
    report.set_diamond_count(uint32_t(gems));
    for (const Waking& one : list) {
        GameProto::Change_monster_ap& change = *report.add_monster_list();
        *change.mutable_identity() = DataConvert::GetMonsterIdentityData(*one.monster).value();
        change.set_ap(one.monster->worker.CurrentAP());
        change.set_flag(one.leaves);
    }
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_MONSTER_EXIT_HOME, &report);
    CellRows::UpdateMapObjectTable(object.StaticPos(), &object);
}

// ---- gems instead of waiting

// The tired dragons that the player can wake with gems: as many as may be awake, but at least one.
Monsters SleepBuilding::GetSkipTimeRecoverMonsters() const
{
    size_t awake = MapRegistry::ActiveMonsterList().size(), limit = size_t(std::max(PlayerModel::MonsterLimit(), 0));
    size_t room = awake < limit ? limit - awake : 1;
    Monsters tired;
    std::ranges::copy_if(SleeperList(), std::back_inserter(tired), IsTired);
    if (tired.size() > room) tired.resize(room);
    return tired;
}

int32_t SleepBuilding::CalculateSkipSleepTimeGem(int32_t count) const
{
    if (!timer.IsOpen() || count < 1) return 0;
    return int32_t(std::ceil((SecondsLeft() + float(GetSleepTimeSecond() * (count - 1))) / secondsForOneGem));
}

void SleepBuilding::RequestServer_SkipSleepTime()
{
    Monsters monsters = GetSkipTimeRecoverMonsters();
    if (monsters.empty()) return;
    int32_t price = CalculateSkipSleepTimeGem(int32_t(monsters.size()));
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, -price);
    CloseSleepTimer();
    std::vector<Waking> out;
    for (MapObject* monster : monsters) {
        monster->sleeper.SleepSucceed(QuitBuildingReason::SkipTime, true, true);
        out.push_back({monster, true});
    }
    OpenNextTimer();
    RequestServer_RecoverMonsterAP(out, price);
    if (PlayerProfile::LoadUseDiamondSkipSleepCount() != 0) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_SKIP_DRAGON_SLEEP_LEVEL, PlayerData::Level());
    PlayerProfile::SaveUseDiamondSkipSleepCount(1);
}

// ---- what is saved, and how it goes on after the player was away

void SleepBuilding::CacheBuildingGameData(const MapObjectGameData& record)
{
    // Twice the sleep time, because VIP may have shortened it since the dragon lay down.
    const int64_t latest = TimerMgr::GetMillisecond() + GetSleepTimeSecond() * 2000ll;
    saved = record.sleeper_List;
    sleepTimeMillisecond = std::min(record.sleep_TimeStamp, latest);  // an impossible time may have been saved
}

std::vector<MonsterIDData> SleepBuilding::SleeperIds() const
{
    std::vector<MonsterIDData> ids = saved;
    for (const MapObject* monster : SleeperList()) ids.push_back(DataConvert::GetMonsterIDData(*monster));
    return ids;
}

void SleepBuilding::InitializeBuildingGameData()
{
    for (const MonsterIDData& id : std::exchange(saved, {})) {
        MapObject* monster = MapRegistry::AllBaseCampMonsterDic().Get(id.only_id);
        if (!monster) Debug::LogErrorFormat("大本营中不存在这条龙OnlyID:{0}请检查", id.only_id);
        if (!monster || monster->CurrentStatus() == StatusName::Sleeping) continue;
        sleepers.AddWorking(*monster);
        monster->sleeper.LieDownAgain(object);
        Debug::LogFormat("上线的时候将龙放到龙巢{0}里ID{1},唯一ID{2}当前体力{3}", object.node->Name(), id.id,
                         id.only_id, monster->worker.CurrentAP());
    }
    CalculateBuildingStatus();
}

// One dragon wakes at the saved moment, and one more after each sleep time since then.
Monsters SleepBuilding::GetRecoverMonsters() const
{
    int64_t now = TimerMgr::GetMillisecond();
    if (sleepTimeMillisecond == nobody || now < sleepTimeMillisecond) return {};
    // Unsigned, because an impossible time may have been saved.
    size_t count = (uint64_t(now) - uint64_t(sleepTimeMillisecond)) / (uint64_t(GetSleepTimeSecond()) * 1000) + 1;
    Monsters awake;
    std::ranges::copy_if(SleeperList(), std::back_inserter(awake), IsTired);
    if (awake.size() > count) awake.resize(count);
    return awake;
}

void SleepBuilding::RecoverMonsterAP(std::vector<Waking> woken)
{
    for (const Waking& one : woken) {
        one.monster->sleeper.SleepSucceed(QuitBuildingReason::OnTheLine, one.leaves, false);
        Debug::LogFormat("上线的时候客户端从龙屋{0}里恢复龙体力ID:{1},唯一ID{2},是否出房屋{3}", object.node->Name(),
                         one.monster->Id(), one.monster->monsterOnlyId, one.leaves);
    }
    InitializeBuildingTimer(woken);
    RequestServer_RecoverMonsterAP(woken);
}

// Goes on with the saved timer. Without one, tired dragons would sleep for ever, so they wake now and join `woken`.
void SleepBuilding::InitializeBuildingTimer(std::vector<Waking>& woken)
{
    int64_t due = std::exchange(sleepTimeMillisecond, nobody);
    if (due == nobody) {
        for (MapObject* monster : Monsters(SleeperList())) {
            if (!IsTired(monster)) continue;
            Debug::LogErrorFormat("错误,龙巢{0}没有计时但是龙巢里面存在体力为0的龙", object.node->Name());
            monster->sleeper.SleepSucceed(QuitBuildingReason::OnTheLine, false, false);
            Debug::LogFormat("修复异常情况，将龙屋{0}里的龙ID:{1},唯一ID{2},恢复龙体力，但是不出房子",
                             object.node->Name(), monster->Id(), monster->monsterOnlyId);
            woken.push_back({monster, false});
        }
    } else if (FirstTired()) {
        OpenTimer(due + int64_t(woken.size()) * GetSleepTimeSecond() * 1000);
    } else if (TimerMgr::GetMillisecond() < due) {
        Debug::LogErrorFormat("龙屋{0}正在计时，但是没有体力为0的龙", object.node->Name());
    }
}

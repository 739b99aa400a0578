#include "game/map/entities/TapJob.h"

#include <network.pb.h>

#include "engine/motion/UITweenAlpha.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapObjectTimerControl.h"
#include "game/map/entities/TapOutput.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/map/MapBuild.h"
#include "game/map/MapRules.h"
#include "game/map/records/MapObjectGameData.h"
#include "game/map/records/ObjectReport.h"
#include "game/map/saves/CellRows.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Counter.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using enum MapObjectSignStateEnum;

namespace {

constexpr float smallestHeap = 0.5f;  // smallest size of a heap, as a share of its full size

bool IsChest(int32_t type)
{
    return (type >= MapObject::OBJECT_TYPE_FREE_CHEST && type <= MapObject::OBJECT_TYPE_GRIMM_CHEST) ||
           (type >= MapObject::OBJECT_TYPE_EGG_CHEST_1 && type <= MapObject::OBJECT_TYPE_DAILY_CHEST) ||
           type == MapObject::OBJECT_TYPE_MYSTERIOUS_CHEST || type == MapObject::OBJECT_TYPE_PLUNDER_CHEST;
}

}  // namespace

void TapJob::Fill()
{
    currentCount = maxCount = MapObject::Draw(row->clickTimes);
    ShowCharges();
}

// Shows that the object can be tapped: by the effect "ClickableVFX" or by all its pulsing lights, as the row says.
void TapJob::ShowClickableVFX() const
{
    enum { OneEffect = 1, Lights = 2 };
    int32_t kind = object.BasicData().clickParticle;
    bool shows = currentCount > 0 && object.IsOnLivingLand();
    Node* effect = kind == OneEffect ? object.node->Find("ClickableVFX") : nullptr;
    if (effect) effect->SetActive(shows);
    if (kind != Lights) return;
    for (auto* light : object.node->GetAllWithin<engine::UITweenAlpha>()) light->node->SetActive(shows);
}

void TapJob::ClickOutPutInit()
{
    ClearClickOutPutTime();
    if (!ObjectsHaveTimedJobs()) return;
    row = TableDataMgr::GetSingleTapEventData(object.Id());
    if (!row) return object.jobFlags.SetSignStateToNo(Click);
    Fill();
    if (currentCount == 0) Debug::LogErrorFormat("点击物体初始化失败。 当前点击次数：{0}", currentCount);
    StartClickOutPutTurnOnTheTimer();
    object.jobFlags.SetSignStateToYes(Click);
}

void TapJob::ClickOutPutInit(const MapObjectGameData& record)
{
    const bool hadJob = object.jobFlags.JudgeSignStateChange(Click);
    if (!hadJob) return ClickOutPutInit();
    ClearClickOutPutTime();
    if (!ObjectsHaveTimedJobs()) return;
    row = TableDataMgr::GetSingleTapEventData(object.Id());
    if (!row) return object.jobFlags.SetSignStateToNo(Click);
    currentCount = record.left_tap_count;
    maxCount = record.tap_max_mount;
    ShowCharges();
    StartClickOutPutTurnOnTheTimer(float(record.tap_recharge_time > 0 ? record.tap_recharge_time : row->cooldown));
}

void TapJob::ClearClickOutPutTime()
{
    timer.Stop();
    currentCount = maxCount = 0;
    if (row) ShowCharges();
    row = nullptr;
}

void TapJob::StartClickOutPutTurnOnTheTimer(float coolDownTime)
{
    const bool isFull = currentCount > 0 && currentCount >= maxCount;
    if (!row || row->cooldown == 0 || isFull || !object.IsOnLivingLand()) return;
    // The time that the player spent away from the island counts too.
    bool comesHome = OnIsland() && MapBuild::IsMapInitialzeLoading();
    int32_t away = comesHome ? MapObjectTimerControl::IntegrationTime() : 0;
    Debug::LogFormat(object.IsGroundObject() ? "物体补上非大本营场景中存在的时间：{1}"
                                             : "对该{0}物体补上非大本营场景存在的时间：{1}",
                     object.Id(), away);
    timer.Start(std::max(coolDownTime - float(away), 1.f));
}

void TapJob::StartClickOutPutTurnOnTheTimer()
{
    if (!row) return;
    StartClickOutPutTurnOnTheTimer(float(row->cooldown));
    ShowCharges();
}

void TapJob::StopClickOutPutTimer()
{
    timer.Stop();
    if (row) ShowCharges();
}

void TapJob::ClickOutPutTimeOver()
{
    Fill();
    object.ReportChange(GameProto::OBJECT_ACT_TYPE_TAP);
}

// A nest shows as many eggs as it has taps left, and heaps become smaller. In raids, which have no taps, both look
// full.
void TapJob::ShowCharges()
{
    ShowClickableVFX();
    Node* entity = object.EntityNode();
    if (!entity) return;
    if (Node* eggs = entity->Find("EggGroup")) {
        int32_t hidden = maxCount > 0 ? int32_t(eggs->Children().size()) - currentCount : 0;
        for (Node* egg : eggs->Children()) {
            egg->SetActive(hidden <= 0);
            hidden--;
        }
    }
    auto* picture = entity->Get<SpriteView>();
    if (!picture || !row->scaleSmall) return;
    float share = maxCount > 0 ? float(currentCount) / float(maxCount) : 1;
    picture->SetSize(picture->GetSprite()->Size() * std::max(share, smallestHeap));
}

// ---- taps

void TapJob::ClickOutPut()
{
    Deeds::Tell({Deed::Tapped, object.Id()});
    constexpr int32_t received = 1, opened = 2;  // what the player has done with the first daily chest
    const bool isDailyChest = object.Id() == MapObject::OBJECT_ID_DAILY_CHEST_ITEM;
    if (isDailyChest && PlayerProfile::LoadFristReviceDailyChest() == received) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_OPEN_DIDAY_CHEST_LEVEL, PlayerData::Level());
        PlayerProfile::SaveFristReviceDailyChest(opened);
    }
    if (object.IsSpilledHeap()) return PickUp();
    if (object.purifier.IsPurifier()) return SetOffPurifier();
    const bool isLight = row && row->itemType == DirectModificationDataID::ActivityScore;
    if (isLight && currentCount > 0) return MapRules::Here().HandIn(object);
    TapOutput output(object);
    if (!row || currentCount <= 0 || !output.HasRoom(*row)) return AnimMgr::PlayClickAnimation(object.EntityNode());

    AnimMgr::PlayShakeAnimation(object.EntityNode());
    if (IsChest(object.ObjectType())) VFXMgr::PlayMapChestOpenVFX(object.node->WorldPosition());
    Deeds::Tell({Deed::TapGave, object.Id()});
    if (output.IsFull(*row)) return;  // the object keeps the tap
    ObjectReport report;
    ClickOutPutData(output, report);
    report.Send(GameProto::OBJECT_ACT_TYPE_TAP);
}

// Gives what one tap yields, and uses up the tap.
void TapJob::ClickOutPutData(const TapOutput& output, ObjectReport& report)
{
    const TapEventData& taps = *row;  // `row` is null once the last tap has removed the object
    CheckDestroy(report);
    output.Give(taps, report);
}

void TapJob::HandedIn(int32_t points)
{
    engine::Vec3 place = object.TipPosition();
    AnimMgr::PlayMajorfestivalsScoreFirstLevelTip(points, place);
    SoundMgr::PlayGetScore();
    if (Counter* bar = ActiveBars::Find(DirectModificationDataID::Exp)) bar->PlayFlyInAnimationFromMap(object, points);
    Deeds::Tell({Deed::TapGave, object.Id()});
    ObjectReport report;  // never sent, because only changes on the island are reported
    ClickOutPutData(TapOutput(object), report);
}

void TapJob::SetOffPurifier()
{
    object.life.SurvivalTimeClear();
    object.life.Dead();
    Deeds::Tell({Deed::TapGave, object.Id()});
}

// Spilled gold and stone go to the player, as far as there is room.
void TapJob::PickUp()
{
    TapOutput output(object);
    bool isGold = object.Id() == MapObject::OBJECT_ID_SPILLING_COIN;
    int32_t currency = isGold ? DirectModificationDataID::Gold : DirectModificationDataID::Stone;
    if (output.IsFull(currency)) return AnimMgr::PlayClickAnimation(object.EntityNode());
    Deeds::Tell({Deed::TapGave, object.Id()});
    int32_t amount = object.remain_amount;
    ObjectReport report;
    report.StartAddObjectUpdate(object, false);
    MapPlacing::RemoveMapObjectEntity(object);
    output.Pay(currency, amount, report);
    report.Send(GameProto::OBJECT_ACT_TYPE_TAP);
}

void TapJob::CheckDestroy(ObjectReport& report)
{
    currentCount--;
    ShowCharges();
    if (object.IsGroundObject()) report.Remove(object);
    const auto* comboBall = object.node->Get<Batterball>();
    if (currentCount <= 0 && row->isDestroy) {
        if (comboBall) BatterballMgr::DeleteBatterBall(object.Id(), comboBall->batterBallOnlyID);
        Debug::Log("点击物体产出被摧毁");
        return MapPlacing::RemoveMapObjectEntity(object);
    }
    if (comboBall) BatterballMgr::NoteTaps(object.Id(), comboBall->batterBallOnlyID, currentCount);
    if (!timer.IsOpen()) StartClickOutPutTurnOnTheTimer();
    if (!object.IsGroundObject()) return;
    CellRows::UpdateMapObjectTable(object.StaticPos(), &object);
    report.Add(object);
}

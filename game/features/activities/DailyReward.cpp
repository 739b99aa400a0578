#include "game/features/activities/DailyReward.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/DailyRewardModel.h"
#include "game/features/activities/RankChestReceiveUICtrl.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/Words.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(DailyReward)

constexpr float unitsOfBar = 0.01f;  // world units per canvas unit of the bar

void DailyReward::Created()
{
    progressObject->SetScale(unitsOfBar);
    AnimMgr::PlayWeekCardItemAnimation(content, 0.5f);  // the boat rises and sinks a little
}

void DailyReward::Update()
{
    content->SetActive(OnIsland() && DailyRewardModel::Data().boxId);
    int64_t now = TimerMgr::GetSeconds();
    if (content->IsActive() && std::exchange(tmpSeconds, now) != now) Redraw();
}

void DailyReward::Redraw()
{
    int32_t left = DailyRewardModel::SecondsLeft();
    fruitSprite->SetSprite(ComUtil::GetSprite(DailyRewardModel::Data().boxId));
    fruitSprite->node->SetActive(DailyRewardModel::IsReady());
    progressObject->SetActive(left > 0 && TutorialMgr::openDailyReward());
    cooldownProgress->SetValueWithOutAnimation(1 - float(left) / DailyRewardModel::REWARD_DELTA_TIME);
    cooldownText->SetText(Format("{0:D2}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60));
}

void DailyReward::Tapped()
{
    if (!content->IsActive()) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::BASECAMP_DAILY_CHEST_BUTTON_CLICK);
    std::string id = engine::ToText(DailyRewardModel::Data().boxId);
    AnalyticsModel::UserDefineEvent(SelfEvent::DAILY_RANK_CHEST_BUILD_CLICK_VALUE_CHEST_ID, id);
    if (!DailyRewardModel::IsReady()) return Debug::Log("时间不到就啥也别反应了！！！！");
    AnalyticsModel::UserDefineEvent(SelfEvent::BASECAMP_DAILY_CHEST_BUTTON_CLICK, id);
    if (DailyRewardModel::IsFirst()) return Receive();
    auto* window = UIMgr::ShowUI<RankChestReceiveUICtrl>(UIDef::RankChestReceiveUI);
    if (window) window->SetReceive(Alive(this, [this] { Receive(); }));
}

void DailyReward::Receive()
{
    MapObject* gift = DailyRewardModel::Receive(fruitSprite->node->WorldPosition());
    if (!gift) return;
    Debug::Log("时间到了可以出来一个每日宝箱");
    std::string level = engine::ToText(PlayerData::Level());
    AttributionModel::SendAttributionEventNoRepeat(AttributionEvent::DailyChestFirstTapped);
    ZendraGameCallNative::EventTouTiaoCustomizeEvent("daily_chest_first_tap", "player_level", level);

    Redraw();
    cooldownText->SetText(Words::Surprise);  // until the next second begins
    if (PlayerProfile::LoadFristReviceDailyChest()) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_CLICK_GET_CHEST);
    AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_RECIVE_DIDAY_CHEST_LEVEL, level);
    PlayerProfile::SaveFristReviceDailyChest(1);
    bool isOnLand = !gift->staticMapGridList.empty();
    if (isOnLand) CameraGestureMgr::Instance()->MoveCamera(MapMgr::GetWorldPosByPoint(gift->StaticPos()), 0.2f);
}

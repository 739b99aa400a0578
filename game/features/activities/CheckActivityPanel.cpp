#include "game/features/activities/CheckActivityPanel.h"

#include "engine/input/Gestures.h"
#include "game/audio/SoundMgr.h"
#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/CheckStageRewardItem.h"
#include "game/features/activities/CheckStamp.h"
#include "game/features/activities/DailyCheckItem.h"
#include "game/features/activities/NoviceWelfareContent.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIUtil.h"

using Model = CheckActivityModel;

// A stage above the bar of check-ins: its present and the number of check-ins needed. A light hops behind the present
// while it can be claimed. Afterwards the present is grey.
class CheckStageItem : public Component {
public:
    void Created() override;

    void SetData(std::shared_ptr<CheckStageGameData> stage);

    Event<CheckStageItem&, const CheckStageGameData&> Event_OnItemButtonClick;

    Button* FIELD(itemButton);
    Image* FIELD(itemImage);
    Image* FIELD(lightImage);
    Label* FIELD(needDay);

private:
    void RefreshStatus();

    std::shared_ptr<CheckStageGameData> data;
    Tween hopping;
};
COMPONENT(CheckStageItem)

void CheckStageItem::Created()
{
    itemButton->click.Add(this, [this] {
        if (data) Event_OnItemButtonClick.Raise(*this, *data);
    });
}

void CheckStageItem::SetData(std::shared_ptr<CheckStageGameData> stage)
{
    if (data) data->Event_OnRewardStatusChanged.Remove(this, &CheckStageItem::RefreshStatus);
    data = std::move(stage);
    data->Event_OnRewardStatusChanged.Add(this, &CheckStageItem::RefreshStatus);
    needDay->SetText(Format("{0}", data->Day()));
    RefreshStatus();
}

void CheckStageItem::RefreshStatus()
{
    bool canReceive = data->Status() == RewardStatus::CanReceive;
    itemImage->look = data->Status() == RewardStatus::Received ? SharedLooks::GetGreyMaterial() : nullptr;
    if (canReceive && hopping.Running()) return;
    hopping.Kill();
    Anchored.set(*lightImage->node, {0, -35});
    lightImage->node->SetScale(1);
    lightImage->SetColor(canReceive ? Color::Hex(0x914477) : Color(0, 0, 0, 0));
    if (canReceive) hopping = AnimMgr::PlayCanReceiveTipAnimation(lightImage->node);
}

COMPONENT(CheckActivityPanel)

namespace {

constexpr int32_t monday = 29000003;  // text id; those of the other weekdays follow

void ShowReceived(const std::vector<CommonRewardData>& rewards, std::function<void()> closed)
{
    CommonObjectMgr::GetObjectCtrl()->ShowUI(ShowObjectData::ConverFromCommonRewardData(rewards), std::move(closed));
}

// The part of the bar that this number of check-ins fills, from 0 to 1. The last stage stands at the end of the bar.
float Progress(int32_t days)
{
    const auto& stages = Model::CheckStageList();
    int32_t last = stages.empty() ? 0 : stages.back()->Day();
    return last > 0 ? std::min(float(days) / float(last), 1.f) : 0;
}

}  // namespace

void CheckActivityPanel::Created()
{
    for (size_t i = 0; i < dateDayTexts.size(); i++) {
        dateDayTexts[i]->SetText(monday + int32_t(i));
    }
    checkButton->click.Add(this, &CheckActivityPanel::OnCheckButtonClick);
    supplementButton->click.Add(this, &CheckActivityPanel::OnSupplementButtonClick);
    for (CheckStageItem* item : checkStageList) {
        item->Event_OnItemButtonClick.Add(this, &CheckActivityPanel::Response_CheckStageRewardButtonClick);
    }
    checkWrapContent->Event_OnCreateWrapContentItem.Add(this, [](Node* row) {
        auto* item = row->Get<DailyCheckItem>();
        item->Event_OnItemButtonClick.Add(item, [](int32_t id) { MapObjectMsgUI::Open(id); });
    });
    checkWrapContent->Rows<DailyCheckItem>([](DailyCheckItem& item, int32_t index) {
        const auto& days = Model::DailyCheckList();
        item.SetData(size_t(index) < days.size() ? days[size_t(index)] : nullptr);
    });
    engine::Gestures::Event_FingerDown().Add(this,
                                             [this](const engine::Gesture&) { stageRewardPreview->SetActive(false); });
    Model::Event_LoadGameDataOver().Add(this, &CheckActivityPanel::ShowUI);
    AnimMgr::PlayRefreshIconAnimation(refreshIcon);
}

void CheckActivityPanel::Update()
{
    if (!TimerMgr::IsTimerOpen(Model::RefreshTimer())) return;
    refreshTime->SetText(TimeUtil::ConvertSecondsToDateTimeString(TimerMgr::GetRemainTimeToInt(Model::RefreshTimer())));
}

void CheckActivityPanel::ShowUI()
{
    noviceContent->node->SetActive(Model::IsNovice());
    bool hasCalendar = !Model::DailyCheckList().empty();
    checkContent->SetActive(!Model::IsNovice() && hasCalendar);
    nothingYet->SetActive(!Model::IsNovice() && !hasCalendar);
    Model::IsNovice() ? noviceContent->RefreshUI() : RefreshDailyCheckContent();
}

// ---- the calendar

void CheckActivityPanel::RefreshDailyCheckContent()
{
    stageRewardPreview->SetActive(false);
    checkAnimationIcon->node->SetActive(false);
    int32_t today = Model::GetCurrentCheckItemIndex();
    checkWrapContent->RefreshWrapContent(int32_t(Model::DailyCheckList().size()), true);
    if (today >= 0) {
        checkWrapContent->MoveTargetToCenter(today);
        const auto& rewards = Model::DailyCheckList()[size_t(today)]->rewardList;
        CommonRewardData reward = rewards.empty() ? CommonRewardData() : rewards[0];
        todayImage->sprite = ComUtil::GetSprite(reward.rewardID);
        todayCount->SetText(Format("x{0}", reward.rewardCount));
    }
    RefreshStages();
    RefreshButtons();
}

void CheckActivityPanel::RefreshStages()
{
    checkStageProgress->SetValueWithOutAnimation(Progress(Model::CumulativeCheckDays()));
    const auto& stages = Model::CheckStageList();
    const Node* bar = checkStageProgress->node;
    for (size_t i = 0; i < checkStageList.size(); i++) {
        Node* item = checkStageList[i]->node;
        item->SetActive(i < stages.size());
        if (i >= stages.size()) continue;
        checkStageList[i]->SetData(stages[i]);
        // The stage stands above the point of the bar that has to be reached.
        Anchored.x.set(*item, Anchored.x.get(*bar) + Size.x.get(*bar) * (Progress(stages[i]->Day()) - 0.5f));
    }
}

void CheckActivityPanel::RefreshButtons()
{
    constexpr int32_t makeUp = 29000001;
    supplementCount->SetText(makeUp, Model::SupplementCount());
    UIUtil::Tint(checkImage, Color::Hex(Model::JudgeCanCheck() ? 0x3B5489 : 0x6A6A6A));
    UIUtil::Tint(supplementImage, Color::Hex(Model::JudgeCanSupplement() ? 0x86A15C : 0x6A6A6A));
}

void CheckActivityPanel::OnCheckButtonClick()
{
    constexpr int32_t checkedInToday = 29000012;
    if (!Model::JudgeCanCheck()) return AnimMgr::PlayThirdLevelTip(checkedInToday);
    CheckIn(Model::CurrentCheckIndex());
}

void CheckActivityPanel::OnSupplementButtonClick()
{
    constexpr int32_t noMakeUpDaysLeft = 29000014, noDayMissed = 29000013;
    if (!Model::JudgeCanSupplement()) return AnimMgr::PlayThirdLevelTip(noMakeUpDaysLeft);
    if (!Model::JudgeHaveSupplementDay()) return AnimMgr::PlayThirdLevelTip(noDayMissed);
    CheckIn(Model::GetSupplementDay());
}

void CheckActivityPanel::CheckIn(int32_t day)
{
    Model::DailyCheck(day, Alive(this, [this](const std::vector<CommonRewardData>& rewards) {
                          RefreshButtons();
                          auto stamp = [this, booked = Model::LatestCheckIn()] { PlayCheckAniamtion(booked); };
                          ShowReceived(rewards, Alive(this, stamp));
                      }));
}

void CheckActivityPanel::PlayCheckAniamtion(int32_t day)
{
    DailyCheckItem* stamped = nullptr;
    for (engine::VeliskWrapContentItem* row : checkWrapContent->ItemList()) {
        auto* item = row->node->Get<DailyCheckItem>();
        if (item->Data() && item->Data()->index == day) stamped = item;
    }
    if (stamped) {
        CheckStamp::PlayDailyCheckAnimation(*stamped, checkAnimationIcon);
        SoundMgr::PlayCheck();
    } else {  // the day is scrolled out of view
        checkWrapContent->RefreshWrapContent(int32_t(Model::DailyCheckList().size()), false);
    }
    PlaySliderAnimation();
}

// ---- stages

// Moves the bar to the new number of check-ins. It flashes, and overshoots when it reaches the first or second stage.
void CheckActivityPanel::PlaySliderAnimation()
{
    if (checkStageProgress->Value() >= 1) return;
    int32_t days = Model::CumulativeCheckDays();
    const auto& stages = Model::CheckStageList();
    const auto firstTwo = stages.begin() + std::min<ptrdiff_t>(std::ssize(stages), 2);
    bool isReached = std::any_of(stages.begin(), firstTwo, [days](const auto& stage) { return stage->Day() == days; });
    auto moveBar = [this](float value, const Color& color, float seconds) {
        checkStageProgress->totalTime = seconds;
        checkStageProgress->SetValue(std::min(value, 1.f));
        return Tweens::To(checkStageProgress->foreground, Tint, color, seconds);
    };
    moveBar(Progress(days) + (isReached ? 0.15f : 0), Color::Hex(0xFFFF93), 0.25f).OnComplete(this, [=, this] {
        moveBar(Progress(days), checkStageProgress->fillColor, isReached ? 0.6f : 0.25f);
    });
}

void CheckActivityPanel::Response_CheckStageRewardButtonClick(const CheckStageItem& item,
                                                              const CheckStageGameData& stage)
{
    if (stage.Status() == RewardStatus::CannotReceive) return ShowPreview(item, stage);
    Model::ReceiveCheckStageReward(stage.Index(), [](const auto& rewards) { ShowReceived(rewards, {}); });
}

void CheckActivityPanel::ShowPreview(const CheckStageItem& item, const CheckStageGameData& stage)
{
    if (stage.Reward().empty()) return;
    previewItem->SetData(stage.Reward()[0]);
    Anchored.x.set(*stageRewardPreview, Anchored.x.get(*item.node));
    Tweens::Kill(stageRewardPreview);
    stageRewardPreview->SetActive(true);
    stageRewardPreview->SetScale(0);
    auto* group = stageRewardPreview->GetOrAdd<Group>();
    group->alpha = 0;
    Tweens::To(group, Alpha, 1, 0.2f);
    Tweens::To(stageRewardPreview, Scale, 1, 0.2f);
}

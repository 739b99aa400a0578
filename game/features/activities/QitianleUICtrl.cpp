#include "game/features/activities/QitianleUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/activities/Qitianle_StageRewardCompent.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/activities/QitianletUI_TaskItem.h"
#include "game/features/activities/QitianleUI_DailyItem.h"
#include "game/features/alliance/LeagueUICtrl.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/purse/ComUtil.h"
#include "game/purse/ShopWindow.h"
#include "game/screen/MainUICtrl.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(QitianleUICtrl, UIBase, titleText, desText, rewardIconButton, rewardIconImage, rewardIconText,
       recieveRewardButton, recieveRewardButtonImage, recieveRewardButtonText, activePointGroup, activePointText,
       dailyContent, taskContent, stageRewardCompent)

using Model = QitianleModel;

namespace {

// Opens the panel where tasks of this type are done, if the player's level has unlocked it.
void GoTo(Qitianle_TaskType type)
{
    auto* screen = UIMgr::GetUI<MainUICtrl>(UIDef::MainUI);
    auto open = [screen](std::string_view panel) { return screen && screen->Go(panel); };
    auto showAlliance = [open](LeagueUICtrl::JoinedLabel page) {
        if (!open(UIDef::LeagueUI) || !PlayerData::LeagueId()) return;
        if (auto* alliance = UIMgr::GetUI<LeagueUICtrl>(UIDef::LeagueUI)) alliance->ShowPanel(page);
    };
    switch (type) {
        case Qitianle_TaskType::BuyEggs:
            return ShopWindow::Open(ShopTag::EggShop);
        case Qitianle_TaskType::LevelFinish:
            return void(open(UIDef::ChapterSelectUI));
        case Qitianle_TaskType::AllianceDonate:
            return showAlliance(LeagueUICtrl::JoinedLabel::Technology);
        case Qitianle_TaskType::AttackAllianceBoss:
            return showAlliance(LeagueUICtrl::JoinedLabel::Boss);
        case Qitianle_TaskType::PlunderWin:
            return void(open(UIDef::PlunderUI));
        case Qitianle_TaskType::RefreshVIPShop:
            return void(open(UIDef::VIPUI));
        case Qitianle_TaskType::LockyDraw:
            if (open(UIDef::AllActivityUI)) {
                AllActivityUICtrl::Open(AllActivityUICtrl::ContentType::ConsumptionActivity);
            }
            return;
        default:
            return;
    }
}

}  // namespace

void QitianleUICtrl::OnCreate()
{
    rewardIconButton->click.Add(this, [] { MapObjectMsgUI::Open(Model::FinalReward().rewardID); });
    recieveRewardButton->click.Add(this, [this] {
        recieveRewardButton->interactable = false;
        Model::RequestRecieveFinalReward();
    });
    dailyContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<QitianleUI_DailyItem>()->Event_ItemBeSeletct.Add(this, &QitianleUICtrl::ShowDay);
    });
    dailyContent->Rows<QitianleUI_DailyItem>([](QitianleUI_DailyItem& row, int32_t index) { row.Show(index + 1); });
    taskContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<QitianletUI_TaskItem>()->Event_RewardRevieve.Add(this, &QitianleUICtrl::OnTaskButtonClick);
    });
    taskContent->Rows<QitianletUI_TaskItem>(
        [this](QitianletUI_TaskItem& row, int32_t index) { row.Show(tasks[size_t(index)]); });
    Model::Event_ScoreChange().Add(this, &QitianleUICtrl::EventScoreChange);
    Model::Event_FinalRewardRecieve().Add(this, &QitianleUICtrl::RefreshUI);
    Model::Event_EnteranceCanShow().Add(this, [this] {  // the event was loaded anew
        if (!UIMgr::IsOpen(Name())) return;
        ShowDay(Model::SelectedDay().id);
        RefreshUI();
    });
}

void QitianleUICtrl::OnShow()
{
    UIBase::OnShow();
    if (Model::RecordFirstTime(Model::JoinTask)) AnalyticsModel::UserDefineEvent(SelfEvent::Qitianle_JoinTask);
    AnalyticsModel::UserDefineEvent(SelfEvent::Qitianle_OpenTaskUI);
    const auto& about = Model::QitianleConfig();
    titleText->SetText(L10NMgr::Choose(about.title_cn, about.title_en));
    desText->SetText(L10NMgr::Choose(about.desc_cn, about.desc_en));
    CommonRewardData reward = Model::FinalReward();
    rewardIconImage->node->SetActive(reward.rewardID > 0);
    if (reward.rewardID > 0) rewardIconImage->sprite = ComUtil::GetSprite(reward.rewardID);
    rewardIconText->SetText(Format("x{0}", reward.rewardCount));
    ShowDay(std::max(Model::CurDay(), 1));
    dailyContent->MoveTargetToCenter(0);
    RefreshUI();
    taskContent->MoveTargetToCenter(0);
}

void QitianleUICtrl::OnHide()
{
    UIBase::OnHide();
    Model::CheckRewardRecieve();
}

void QitianleUICtrl::Update()
{
    if (!Model::DailyItemList().empty() && Model::IsOver()) return Hide();
    if (openDays != Model::CurDay()) RefreshDays();
}

// ---- the great reward

void QitianleUICtrl::RefreshUI()
{
    bool isTaken = Model::FinalRewardRecieve(), isReached = Model::CurScore() >= Model::FinalRewardNeedPoint();
    Node* button = recieveRewardButton->node;
    Tweens::Kill(button);
    button->SetScale(1);
    button->SetActive(isTaken || isReached);
    activePointGroup->SetActive(!isTaken && !isReached);
    recieveRewardButton->interactable = !isTaken;
    recieveRewardButtonImage->node->SetActive(isTaken);
    recieveRewardButtonText->SetText(isTaken ? Words::Claimed : Words::Claim);
    if (isReached && !isTaken) AnimMgr::PlayBreathAnimation(button, 1.05f, 0.5f);
    EventScoreChange();
}

void QitianleUICtrl::EventScoreChange()
{
    activePointText->SetText(
        Format("<color=#FBC727FF>{0}</color>/{1}", Model::CurScore(), Model::FinalRewardNeedPoint()));
}

// ---- days and their tasks

void QitianleUICtrl::ShowDay(int32_t day)
{
    Model::SetSelectDay(day);
    RefreshDays();
    RefreshTasks();
    stageRewardCompent->Show();
}

void QitianleUICtrl::RefreshDays()
{
    openDays = Model::CurDay();
    dailyContent->RefreshWrapContent(int32_t(Model::DailyItemList().size()), true);
}

void QitianleUICtrl::RefreshTasks()
{
    tasks = Model::TaskItemList();
    taskContent->RefreshWrapContent(int32_t(tasks.size()), true);
}

void QitianleUICtrl::OnTaskButtonClick(QitianletUI_TaskItem& row)
{
    const QitianleUI_TaskItemData& task = row.Data();
    if (task.GetStateIndex() == Qitianle_TaskItemState::SkipUI) {
        // Until the player has seen the list move, he means the finished task that was in this row before.
        constexpr double reaction = 0.6;
        if (Time::RealTime() - sortedWhen < reaction) return;
        Hide();
        return GoTo(task.type);
    }
    if (task.GetStateIndex() != Qitianle_TaskItemState::UnRecieve) return;
    MapSceneMgr::ShowFullSceneMask(this);
    auto answered = [this, from = row.rewardIcon->node->WorldPosition(), count = task.activeReward](bool isSucceed) {
        MapSceneMgr::CloseFullSceneMask(this);
        if (isSucceed && UIMgr::IsOpen(Name())) FlyPoints(from, count);
    };
    Model::RequestFinishTask(task, answered);
}

void QitianleUICtrl::FlyPoints(Vec3 from, int32_t count)
{
    auto arrived = Alive(this, [this](TipFly&) {
        sortedWhen = Time::RealTime();
        RefreshDays();
        RefreshTasks();
        taskContent->MoveTargetToCenter(0);
        stageRewardCompent->Show();
    });
    AnimMgr::PlayTipFlyQitianleTaskAnimation({
        .startPos = from,
        .iconName = engine::ToText(int32_t(DirectModificationDataID::QitianleActivePoint)),
        .endPos = stageRewardCompent->icon->node->WorldPosition(),
        .callback = arrived,
        .count = count,
    });
}

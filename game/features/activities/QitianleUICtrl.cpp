#include "engine/ui/TextStyle.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/alliance/LeagueUICtrl.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlunderDailyRewardItem.h"
#include "game/purse/PlunderDailyRewardShowItem.h"
#include "game/purse/ShopWindow.h"
#include "game/screen/MainUICtrl.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using Model = QitianleModel;

// A task of the seven-day event: how far it is done, and a button that claims its points or leads to where it is done.
class QitianletUI_TaskItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Show(std::shared_ptr<const QitianleUI_TaskItemData> task);

    const QitianleUI_TaskItemData& Data() const { return *data; }
    Event<QitianletUI_TaskItem&> Event_RewardRevieve;  // its button was tapped

    Image* FIELD(rewardIcon);

private:
    void RefreshItem();

    VeliskSlider* FIELD(sliderValue);
    Label *FIELD(sliderValueText), *FIELD(sliderDesText), *FIELD(rewardCountText);
    Button* FIELD(revieveButton);
    Image* FIELD(revieveButtonImage);
    Label* FIELD(revieveButtonText);
    std::shared_ptr<const QitianleUI_TaskItemData> data;
};
COMPONENT(QitianletUI_TaskItem)

namespace {

constexpr int32_t keepGoing = 32300004, showMe = 32300003;

// How the button looks, by the task's state.
struct Face {
    int32_t text;
    std::string_view sprite, style;
    bool isUsable;
};
constexpr Face faces[] = {
    {keepGoing, "activity_buy_button", "headline", false},
    {showMe, "activity_buy_button", "blue", true},
    {Words::Claim, "qitianle_button_recieve", "green", true},
    {Words::Claimed, "qitianle_button_recieve", "headline", false},
};

}  // namespace

void QitianletUI_TaskItem::Created()
{
    revieveButton->click.Add(this, [this] {
        if (data) Event_RewardRevieve.Raise(*this);
    });
    Model::Event_UpdateTaskProgress().Add(this, [this] {
        if (data && data->type == Qitianle_TaskType::Online10Min) RefreshItem();
    });
}

void QitianletUI_TaskItem::Show(std::shared_ptr<const QitianleUI_TaskItemData> task)
{
    data = std::move(task);
    RefreshItem();
}

void QitianletUI_TaskItem::RefreshItem()
{
    if (!data) return;
    const Face& face = faces[size_t(data->GetStateIndex())];
    revieveButtonText->SetText(face.text);
    revieveButtonText->style = face.style;
    revieveButtonText->SetColor(engine::TextStyle::Named(face.style).color);
    revieveButtonImage->sprite = UISpriteAtlasMgr::LoadSprite(face.sprite);
    revieveButtonImage->SetColor(face.isUsable ? Color() : Model::Content_BG_ColorA);
    revieveButton->interactable = face.isUsable;
    sliderDesText->SetText(data->GetDesText());
    sliderValueText->SetText(data->GetSliderValueText());
    sliderValue->SetValueWithOutAnimation(data->GetSliderValue());
    rewardCountText->SetText(Format("x{0}", data->activeReward));
}

// A day in the window of the seven-day event. A day that has not begun yet shows a lock.
class QitianleUI_DailyItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Show(int32_t day);

    Event<int32_t> Event_ItemBeSeletct;  // with the day

private:
    void RefreshRedPoint();

    Button* FIELD(itemButton);
    Image* FIELD(bgImage);
    Label* FIELD(dailyText);
    Node *FIELD(lockMarker), *FIELD(selectMarker), *FIELD(redPoint);
    int32_t day = 0;
};
COMPONENT(QitianleUI_DailyItem)

void QitianleUI_DailyItem::Created()
{
    itemButton->click.Add(this, [this] {
        if (day <= Model::CurDay()) Event_ItemBeSeletct.Raise(day);
    });
    for (auto* change : {&Model::Event_UpdateTaskProgress(), &Model::Event_StageTagetChange()}) {
        change->Add(this, &QitianleUI_DailyItem::RefreshRedPoint);
    }
}

void QitianleUI_DailyItem::Show(int32_t newDay)
{
    constexpr int32_t dayNumber = 32300001;
    day = newDay;
    bool isLocked = day > Model::CurDay(), isSelected = day == Model::SelectedDay().id;
    dailyText->SetText(dayNumber, day);
    dailyText->node->SetActive(!isLocked);
    lockMarker->SetActive(isLocked);
    selectMarker->SetActive(isSelected);
    const Color color = isSelected ? Color() : Model::Content_BG_ColorA;
    bgImage->SetColor(color);
    dailyText->SetColor(color);
    RefreshRedPoint();
}

void QitianleUI_DailyItem::RefreshRedPoint()
{
    const auto& days = Model::DailyItemList();
    redPoint->SetActive(day > 0 && size_t(day) <= days.size() && days[size_t(day) - 1].HasReward());
}

// The bar with a day's points in the seven-day event, and the presents that stand along it.
class Qitianle_StageRewardCompent : public Component {
public:
    void Created() override;
    void Show();                                   // shows the selected day
    void RefreshedDailyRewardsUI(int32_t stages);  // shows so many presents as ready and the others as locked

    Image* FIELD(icon);  // new points fly to this icon

private:
    void EventStageTagetChange();
    void ShowPresent(size_t place, PlunderRewardState state);
    void EventRecieveRewardClick(int32_t stage, PlunderRewardState state);

    VeliskSlider* FIELD(dailyTaskStageProgress);
    PlunderDailyRewardShowItem* FIELD(dailyTaskRewardShowItem);
    std::vector<PlunderDailyRewardItem*> FIELD(dailyTaskRewardItemList);
};
COMPONENT(Qitianle_StageRewardCompent)

namespace {

constexpr float barLength = 324;

// The part of the bar that this number of points fills, from 0 to 1. The last present stands at the end of the bar.
float Progress(int32_t points)
{
    const auto& stages = Model::SelectedDay().stageRewards;
    int32_t all = stages.empty() ? 0 : stages.back().needActivePoint;
    return all > 0 ? std::min(float(points) / float(all), 1.f) : 0;
}

}  // namespace

void Qitianle_StageRewardCompent::Created()
{
    Model::Event_StageTagetChange().Add(this, &Qitianle_StageRewardCompent::EventStageTagetChange);
    for (PlunderDailyRewardItem* item : dailyTaskRewardItemList) {
        item->Event_RecieveRewardClick.Add(this, &Qitianle_StageRewardCompent::EventRecieveRewardClick);
    }
}

void Qitianle_StageRewardCompent::Show()
{
    EventStageTagetChange();
    dailyTaskStageProgress->SetValueWithOutAnimation(Progress(Model::SelectedDay().activePoint));
}

void Qitianle_StageRewardCompent::EventStageTagetChange()
{
    const QitianleUI_DailyItemData& day = Model::SelectedDay();
    for (size_t i = 0; i < dailyTaskRewardItemList.size(); i++) {
        dailyTaskRewardItemList[i]->node->SetActive(i < day.stageRewards.size());
        if (i >= day.stageRewards.size()) continue;
        ShowPresent(i, PlunderRewardState(day.RewardState(day.stageRewards[i])));  // both have the same three states
    }
}

void Qitianle_StageRewardCompent::RefreshedDailyRewardsUI(int32_t stages)
{
    const size_t count = std::min(dailyTaskRewardItemList.size(), Model::SelectedDay().stageRewards.size());
    for (size_t i = 0; i < count; i++) {
        ShowPresent(i, int32_t(i) < stages ? PlunderRewardState::WAIT_RECEIVE : PlunderRewardState::lOCK);
    }
}

void Qitianle_StageRewardCompent::ShowPresent(size_t place, PlunderRewardState state)
{
    const int32_t needed = Model::SelectedDay().stageRewards[place].needActivePoint;
    dailyTaskRewardItemList[place]->Refresh(int32_t(place) + 1, state, needed, Progress(needed) * barLength,
                                            Format("qitianle_stage_{0}", place + 1));
}

void Qitianle_StageRewardCompent::EventRecieveRewardClick(int32_t stage, PlunderRewardState state)
{
    if (state == PlunderRewardState::WAIT_RECEIVE) return Model::RecieveStageReward(stage);
    if (state != PlunderRewardState::lOCK) return;
    const QitianleStageReward& next = Model::SelectedDay().stageRewards[size_t(stage) - 1];
    dailyTaskRewardShowItem->Show(Progress(next.needActivePoint) * barLength,
                                  {engine::ToText(next.reward.rewardID), next.reward.rewardCount});
}

// The window of the seven-day event: its great reward on the left, on the right the days, with the tasks and stages of
// the selected day.
class QitianleUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void Update() override;

private:
    void RefreshUI();
    void EventScoreChange();
    void ShowDay(int32_t day);
    void RefreshDays();
    void RefreshTasks();
    void OnTaskButtonClick(QitianletUI_TaskItem& row);
    void FlyPoints(Vec3 from, int32_t count);

    Label *FIELD(titleText), *FIELD(desText);

    Button* FIELD(rewardIconButton);
    Image* FIELD(rewardIconImage);
    Label* FIELD(rewardIconText);
    Button* FIELD(recieveRewardButton);
    Image* FIELD(recieveRewardButtonImage);  // dims the button
    Label* FIELD(recieveRewardButtonText);
    Node* FIELD(activePointGroup);  // the player's points, until they suffice for the great reward
    Label* FIELD(activePointText);

    ListView *FIELD(dailyContent), *FIELD(taskContent);
    std::vector<std::shared_ptr<const QitianleUI_TaskItemData>> tasks;  // in the order of the rows
    double sortedWhen = -1;  // when a claimed task last went to the end, in real time
    Qitianle_StageRewardCompent* FIELD(stageRewardCompent);
    int32_t openDays = 0;  // how many days had begun when the days were last drawn
};
COMPONENT(QitianleUICtrl)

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

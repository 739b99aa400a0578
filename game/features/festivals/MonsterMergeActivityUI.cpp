#include "game/features/festivals/MonsterMergeActivityModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using Model = MonsterMergeActivityModel;

// A task of the dragon nursery, with the reward of its next stage.
class MonsterMergeActivityItem : public Component {
public:
    void Created() override;
    void Init(const MonsterMergeData& task);
    void ReciveOver(const MonsterMergeData& task);  // a stage was claimed; after the last one the task gets a stamp
    void RewardSeen();                              // plays the stamp, if one is waiting

    CommonItemFrame* FIELD(commonItemFrame);
    Image* FIELD(imageIcon);
    Button *FIELD(showButton), *FIELD(recievebutton);
    Label *FIELD(desText), *FIELD(progressText), *FIELD(rewardMountText), *FIELD(recieveButtonText);
    VeliskSlider* FIELD(veliskSlider);
    Node* FIELD(recievebuttonBreath);
    Image* FIELD(easterStreamerImage);  // light that runs over the button while a reward can be claimed
    Node* FIELD(finished);
    std::vector<Image*> FIELD(imageList);
    Image* FIELD(mindImage);  // the stamp on a task whose stages are all claimed

private:
    void ShowCurrentStage(const MonsterMergeData& task);
    void ShowEasterEnterAnimation(bool canReceive);  // animates the button while a reward can be claimed
    void ReciveAnimation();                          // plays the stamp

    int32_t level = 0;
    bool showAniamtion = false;  // the stamp waits until the player has seen the reward
    Sequence easterSequence;
};
COMPONENT(MonsterMergeActivityItem)

void MonsterMergeActivityItem::Created()
{
    showButton->click.Add(this, [] { MapObjectMsgUI::Open(Model::MergeActivityRewardId()); });
    recievebutton->click.Add(this, [this] {
        auto task = std::ranges::find(Model::MonsterMergeDataList(), level, &MonsterMergeData::rewardLevel);
        if (task == Model::MonsterMergeDataList().end()) return;
        constexpr int32_t moreDragonsFirst = 31800007;
        task->CanReceive() ? Model::ReceiveMergeActivityReward(level) : AnimMgr::PlayThirdLevelTip(moreDragonsFirst);
    });
}

void MonsterMergeActivityItem::RewardSeen()
{
    if (std::exchange(showAniamtion, false)) ReciveAnimation();
}

void MonsterMergeActivityItem::Init(const MonsterMergeData& task)
{
    level = task.rewardLevel;
    constexpr int32_t firstTask = 31800003;  // followed by the texts of the other tasks
    desText->SetText(firstTask + level);
    ShowCurrentStage(task);
    recievebuttonBreath->SetActive(!task.ReceiveBothRewardOver());
    finished->SetActive(task.ReceiveBothRewardOver());
}

void MonsterMergeActivityItem::ShowCurrentStage(const MonsterMergeData& task)
{
    int32_t goal = task.GetProgressCount(), reward = Model::MergeActivityRewardId();
    bool isOver = task.ReceiveBothRewardOver();
    commonItemFrame->RefreshUI(reward, {.playAnimation = true});
    imageIcon->sprite = ComUtil::GetSprite(reward);
    rewardMountText->SetText(Format("x{0}", task.GetRewardCount()));
    progressText->SetText(Format("{0}/{1}", isOver ? goal : task.completeCount, goal));
    veliskSlider->SetValue(std::min(float(task.completeCount) / float(goal), 1.0f));
    recievebutton->node->Find("ButtonAnimation")->Get<Image>()->sprite =
        UISpriteAtlasMgr::LoadSprite(task.CanReceive() ? "btn_green" : "btn_grey");
    recieveButtonText->style = task.CanReceive() ? "green" : "grey";
    ShowEasterEnterAnimation(task.CanReceive());
}

void MonsterMergeActivityItem::ReciveOver(const MonsterMergeData& task)
{
    ShowCurrentStage(task);
    if (!task.ReceiveBothRewardOver()) return;
    recievebuttonBreath->SetActive(false);
    showAniamtion = true;
}

void MonsterMergeActivityItem::ShowEasterEnterAnimation(bool canReceive)
{
    Tweens::Kill(recievebuttonBreath);
    recievebuttonBreath->SetScale(1);
    easterSequence.Kill();
    Node* streak = easterStreamerImage->node;
    streak->SetActive(canReceive);
    if (!canReceive) return;
    AnimMgr::PlayTaskStarAnimation(recievebuttonBreath, 1.05f);
    Anchored.set(*streak, {-162, 0.5f});
    easterSequence = Sequence();
    easterSequence.Append(Tweens::To(streak, Anchored.x, 158, 0.5f)).Wait(2);
    easterSequence.Loops(-1);
}

void MonsterMergeActivityItem::ReciveAnimation()
{
    finished->SetActive(true);
    for (Image* line : imageList) engine::Fill.set(*line, 0);
    mindImage->SetColor(Color::Hex(0xFFFFFF, 0));
    mindImage->node->SetScale(10);
    Sequence stamp;
    stamp.Append(Tweens::To(mindImage->node, Scale, 0.9f, 0.15f)).Join(Tweens::To(mindImage, Alpha, 1, 0.15f));
    stamp.Append(Tweens::To(mindImage->node, Scale, 1, 0.075f));
    for (Image* line : imageList) stamp.Insert(0.225f, Tweens::To(line, engine::Fill, 1, 0.1f));
}

// The window of the dragon nursery, with its three tasks.
class MonsterMergeActivityUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    std::vector<MonsterMergeActivityItem*> FIELD(itemList);
};
COMPONENT(MonsterMergeActivityUI)

void MonsterMergeActivityUI::OnCreate()
{
    CommonObjectMgr::GetObjectCtrl()->Event_OnGetObjectUIHide.Add(this, [this] {
        for (auto* item : itemList) item->RewardSeen();
    });
    Model::Event_RefreshData().Add(this, [this](int32_t level) {
        const std::vector<MonsterMergeData>& tasks = Model::MonsterMergeDataList();
        for (size_t i = 0; i < std::min(tasks.size(), itemList.size()); i++) {
            if (tasks[i].rewardLevel == level) itemList[i]->ReciveOver(tasks[i]);
        }
    });
    MonthlyActivityModel::Event_MonthlyActivityOver().Add(this, [this](MonthlyActivityType) {
        if (UIMgr::IsOpen(Name())) Hide();
    });
}

void MonsterMergeActivityUI::OnShow()
{
    UIBase::OnShow();
    const std::vector<MonsterMergeData>& tasks = Model::MonsterMergeDataList();
    for (size_t i = 0; i < itemList.size(); i++) {
        itemList[i]->node->SetActive(i < tasks.size());
        if (i < tasks.size()) itemList[i]->Init(tasks[i]);
    }
}

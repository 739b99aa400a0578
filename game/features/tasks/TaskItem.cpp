#include "game/features/tasks/TaskItem.h"

#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/tasks/TaskGameData.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/TaskRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/LayerDef.h"
#include "game/ui/SharedLooks.h"

COMPONENT(TaskItem)

constexpr float topPlace = -185;

void TaskItem::Created()
{
    skipButton->click.Add(this, [this] { Event_OnTaskItemSkipButtonClick.Raise(*this); });
    helpButton->click.Add(this, [this] { Event_OnTaskItemHelpButtonClick.Raise(*this); });
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { RefreshPrice(); });
}

void TaskItem::Update()
{
    if (std::exchange(canRefresh, false)) Event_OnRefreshItem.Raise(*this);
}

void TaskItem::SetData(std::shared_ptr<TaskGameData> task)
{
    if (data) {
        data->Event_OnCompleteTask.Remove(this, &TaskItem::OnCompleted);
        data->Event_OnChangeTaskCount.Remove(this, &TaskItem::OnCountChanged);
    }
    canRefresh = false;
    data = std::move(task);
    data->Event_OnCompleteTask.Add(this, &TaskItem::OnCompleted);
    data->Event_OnChangeTaskCount.Add(this, &TaskItem::OnCountChanged);
    Redraw();
}

void TaskItem::Redraw()
{
    Anchored.set(*top->node, {0, topPlace});
    top->alpha = bottom->alpha = 1;
    bottom->node->SetScale(1);
    helpButton->node->SetScale(1);
    helpButtonImage->SetColor(Color::Hex(0xFFFFFF));
    helpButton->node->SetActive(data->TableData().helpText != 0);

    taskImage->sprite = data->TargetSprite();
    rewardImage->sprite = ComUtil::GetSprite(data->RewardID());
    rewardFrame->RefreshUI(data->RewardID());
    taskdescribe->SetText(data->TaskDes());
    RefreshState();
    RefreshCount();
}

void TaskItem::RefreshState()
{
    bool isCompleted = data->IsCompleted(), canSkip = data->TableData().skipNeed != 0;
    bool isEndOfChain = isCompleted && !data->CanRefresh();
    taskImage->look = isEndOfChain ? SharedLooks::GetGreyMaterial() : nullptr;
    canotRefresh->SetActive(isCompleted);
    canotSkip->SetActive(!isCompleted && !canSkip);
    skipButton->node->SetActive(!isCompleted && canSkip);
    RefreshPrice();
}

void TaskItem::RefreshPrice()
{
    if (!data) return;
    int32_t price = data->TableData().skipNeed;
    diamondCount->SetText(Format("{0} {1}", ComUtil::Expression_Gem, price));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, price, diamondCount);
}

// The bar goes on from where the player last saw it.
void TaskItem::RefreshCount()
{
    if (!node->IsActiveInTree()) return;
    auto total = float(std::max(data->TotalCount(), 1));
    float before = engine::Clamp01(float(data->recordCount) / total);
    float now = engine::Clamp01(float(data->CurrentCount()) / total);
    progressSlider->SetValueWithOutAnimation(before);
    progressSlider->SetValue(now);
    progressText->SetText(Format("{0}/{1}", data->CurrentCount(), data->TotalCount()));
    data->recordCount = data->CurrentCount();
    progreeTime = (now - before) * progressSlider->totalTime;
}

void TaskItem::OnCountChanged(TaskGameData&, int32_t) { RefreshCount(); }

void TaskItem::OnCompleted(TaskGameData& task)
{
    RefreshState();
    canRefresh = task.CanRefresh() && node->IsActiveInTree();
}

// ---- the next task

static void FlyStar(const TaskItem& from, const Image& counter)
{
    Ref<Node> target = counter.node;
    AnimMgr::PlayTipFlyAnimation({.startPos = from.progressSlider->node->WorldPosition(),
                                  .iconName = counter.sprite->name,
                                  .endPos = target->WorldPosition(),
                                  .callback = [target](TipFly& star) {
                                      VFXMgr::RemoveTrailVFX(star.node);
                                      SoundMgr::PlayGetResource();
                                      if (!target) return;
                                      VFXMgr::PlayGetResourceVFX(target->WorldPosition(), SortingLayerDef::UI_EFFECT);
                                  }});
}

// The star leaves the finished task, which drops out of sight; the next one rises in its place.
Tween TaskItem::PlayRefreshTaskAnimation(std::shared_ptr<TaskGameData> newData, float delay, Image* taskStarImage,
                                         std::function<void()> callback)
{
    Node *upper = top->node, *lower = bottom->node, *help = helpButton->node;
    const bool hasHelp = newData->TableData().helpText != 0;
    const float y = Anchored.y.get(*upper);
    auto flyStar = [this, taskStarImage] { FlyStar(*this, *taskStarImage); };
    auto showNext = [this, newData, upper, lower, help, y] {
        SetData(newData);
        skipButton->Rest();  // the player may be about to skip the finished task
        Anchored.y.set(*upper, y + 40);
        top->alpha = 0;
        lower->SetScale(0.88f);
        bottom->alpha = 0.47f;
        help->SetActive(false);
        help->SetScale(0.88f);
        helpButtonImage->SetColor(Color::Hex(0xFFFFFF, 0));
    };

    Sequence change;
    change.Wait(delay);
    change.Append(Tweens::To(upper, Anchored.y, y + 40, 0.15f).OnStart(this, Alive(taskStarImage, flyStar)));
    change.Join(Tweens::To(top, Alpha, 0.36f, 0.15f));
    change.Append(Tweens::To(upper, Anchored.y, y - 110, 0.1f)).Join(Tweens::To(top, Alpha, 0, 0.1f));
    change.Insert(delay + 0.1f, Tweens::To(bottom, Alpha, 0, 0.15f));
    change.Call(this, showNext);
    change.Append(Tweens::To(upper, Anchored.y, y - 20, 0.18f)).Join(Tweens::To(top, Alpha, 0.47f, 0.18f));
    change.Append(Tweens::To(upper, Anchored.y, y, 0.12f)).Join(Tweens::To(top, Alpha, 1, 0.12f));
    change.Join(Tweens::To(lower, Scale, 1.1f, 0.12f)).Join(Tweens::To(bottom, Alpha, 1, 0.12f));
    change.Append(Tweens::To(lower, Scale, 1, 0.1f));
    if (hasHelp) {
        change.Call(help, [help] { help->SetActive(true); });
        change.Append(Tweens::To(help, Scale, 1.1f, 0.12f));
        change.Join(Tweens::To(helpButtonImage, Tint, Color::Hex(0xFFFFFF), 0.12f));
        change.Append(Tweens::To(help, Scale, 1, 0.1f));
    }
    if (callback) change.OnComplete(std::move(callback));
    return change;
}

#include "game/features/festivals/StageRewardSubView.h"

#include "game/core/Timer.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/festivals/StageRewardItem.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/FestivalRows.h"

FIELDS(StageRewardSubView, Component, currentProgress, currentProgressText, rewardItemList, fillArea, textPosition,
       vfxPosition)

using Model = MajorFestivalsLotteryModel;

namespace {

constexpr float sliver = 0.04f;  // minimum fill of the bar, even at 0 points

// Three values for each stage: its points, and the id and number of its reward.
const std::vector<int32_t>& StageValues()
{
    static const std::vector<int32_t> none;
    const LotteryData* table = Model::Table();
    return table ? table->stageOutput : none;
}

// The points of the last stage, at which the bar is full.
float Whole() { return StageValues().size() < 3 ? 1 : float(StageValues()[StageValues().size() - 3]); }

}  // namespace

void StageRewardSubView::Created()
{
    Model::Event_StageRewardReciveCountChange().Add(this, &StageRewardSubView::RefreshStageRewardValue);
}

void StageRewardSubView::Initialize()
{
    const float height = Size.get(*fillArea).x;  // the upright bar is as high as fillArea is wide
    constexpr float rowBelowMark = 32;           // each mark shows its row this far below its own position
    for (size_t i = 0; i < rewardItemList.size(); i++) {
        bool isThere = i * 3 + 2 < StageValues().size();
        Node* mark = rewardItemList[i]->node;
        mark->SetActive(isThere);
        if (!isThere) continue;
        rewardItemList[i]->SetData(StageValues()[i * 3], StageValues()[i * 3 + 1], StageValues()[i * 3 + 2]);
        Anchored.y.set(*mark, -height / 2 + rowBelowMark + float(StageValues()[i * 3]) / Whole() * height);
    }
    RefreshStageRewardValue();
    RefreshLotteryProgress(false);
}

void StageRewardSubView::RefreshStageRewardValue()
{
    for (size_t i = 0; i < rewardItemList.size(); i++) {
        rewardItemList[i]->SetReceived(int32_t(i) < Model::StageReceivedCount());
    }
}

void StageRewardSubView::RefreshLotteryProgress(bool animation)
{
    float share = std::clamp(float(Model::LotteryCount()) / Whole(), sliver, 1.f);
    currentProgressText->SetText(engine::ToText(Model::LotteryCount()));
    animation ? currentProgress->SetValue(share) : currentProgress->SetValueWithOutAnimation(share);
}

void StageRewardSubView::PlayProgressAnimation()
{
    auto sparks = [this] {
        if (node->IsActiveInTree()) VFXMgr::PlayLotteryProgressVFX(vfxPosition->WorldPosition());
    };
    Timer::AddDelayFunc(0.3f, Alive(this, sparks));
    Timer::AddDelayFunc(1, Alive(this, [this] { RefreshLotteryProgress(true); }));
}

void StageRewardSubView::LateUpdate() { currentProgressText->node->SetWorldPosition(textPosition->WorldPosition()); }

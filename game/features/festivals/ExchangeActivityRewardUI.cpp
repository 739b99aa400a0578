#include "game/core/TimeUtil.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

using Model = ExchangeActivityModel;

// A stage of the points in the Market of Wishes, with its reward.
class ExchangeActivityRewardItem : public Component {
public:
    void Created() override;
    void RefreshUI(int32_t index, const CommonRewardData& reward);
    std::vector<Node*> AnimationTrans() const;  // the parts that move when the row comes in, in this order

    CommonItemFrame* FIELD(itemFrame);
    Button* FIELD(itemButton);
    std::vector<Image*> FIELD(itemIcon);
    Label *FIELD(itemCount), *FIELD(score_Current), *FIELD(score_Other);
    Node *FIELD(received), *FIELD(canReceived);
    Image* FIELD(scoreIcon);

private:
    int32_t id = 0;
};
COMPONENT(ExchangeActivityRewardItem)

void ExchangeActivityRewardItem::Created()
{
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void ExchangeActivityRewardItem::RefreshUI(int32_t index, const CommonRewardData& reward)
{
    id = reward.rewardID;
    itemFrame->RefreshUI(id, {.playAnimation = true});
    for (Image* icon : itemIcon) icon->sprite = ComUtil::GetSprite(id);
    itemCount->SetText(Format("x{0}", reward.rewardCount));
    const ExchangeActivityRewardData* row = TableDataMgr::GetSingleExchangeActivityRewardData(index);
    for (Label* score : {score_Current, score_Other}) score->SetText(Format("x{0}", row ? row->needScore : 0));
    int32_t stage = index + 1;
    bool isNext = stage == Model::CanReceiveID() + 1;
    received->SetActive(stage <= Model::ReceivedID());
    canReceived->SetActive(stage > Model::ReceivedID() && stage <= Model::CanReceiveID());
    score_Current->node->SetActive(isNext);
    score_Other->node->SetActive(!isNext);
    scoreIcon->SetColor(isNext ? Color::Hex(0xFFFFFF) : Color{0.894f, 0.827f, 0.722f, 0.2f});
}

std::vector<Node*> ExchangeActivityRewardItem::AnimationTrans() const
{
    return {itemFrame->node, itemButton->node, received};
}

// All stages of the points in the Market of Wishes. One button claims the rewards of those that are reached.
class ExchangeActivityRewardUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    Label *FIELD(countdown), *FIELD(currentScore);
    VeliskSlider* FIELD(scoreProgress);
    std::vector<ExchangeActivityRewardItem*> FIELD(rewardArray);
    Button* FIELD(receiveButton);
    Image* FIELD(receiveIcon);
    Label* FIELD(canReceiveCount);
    Node* FIELD(receiveRedPoint);

private:
    void RefreshUI();
};
COMPONENT(ExchangeActivityRewardUI)

void ExchangeActivityRewardUI::OnCreate()
{
    receiveButton->click.Add(this, [this] { Model::ReceiveScoreReward(Alive(this, [this] { RefreshUI(); })); });
    MonthlyActivityModel::Event_MonthlyActivityOver().Add(this, [this](MonthlyActivityType type) {
        if (type == MonthlyActivityType::Exchange && UIMgr::IsOpen(Name())) Hide();
    });
}

void ExchangeActivityRewardUI::OnShow()
{
    UIBase::OnShow();
    RefreshUI();
}

void ExchangeActivityRewardUI::Update()
{
    const MonthlyActivityBaseData* festival = MonthlyActivityModel::Find(MonthlyActivityType::Exchange);
    int32_t left = festival ? festival->GetRemainTime() : 0;
    countdown->SetText(left > 0 ? TimeUtil::ConvertSecondsToDateTimeString(left) : "");
}

void ExchangeActivityRewardUI::RefreshUI()
{
    const std::vector<CommonRewardData>& rewards = Model::ScoreRewards();
    for (size_t i = 0; i < rewardArray.size(); i++) {
        rewardArray[i]->node->SetActive(i < rewards.size());
        if (i < rewards.size()) rewardArray[i]->RefreshUI(int32_t(i), rewards[i]);
    }
    const ExchangeActivityRewardData* next = Model::NextTarget();
    int32_t needed = next ? next->needScore : 0, score = std::clamp(Model::CurrentScore(), 0, needed);
    currentScore->SetText(Format("<color=#F2F3E4FF>{0}</color>/{1}", score, needed));
    scoreProgress->SetValue(needed ? float(score) / float(needed) : 0);
    int32_t waiting = Model::CanReceiveID() - Model::ReceivedID();
    canReceiveCount->SetText(engine::ToText(waiting));
    UIUtil::Tint(receiveIcon, Color::Hex(waiting > 0 ? 0x3B5489 : 0x6A6A6A));
    receiveRedPoint->SetActive(waiting > 0);
}

#include "game/analytics/AnalyticsModel.h"
#include "game/features/handbook/HandBookRewardData.h"
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/Loot.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UIBase.h"
#include "game/ui/UISpriteAtlasMgr.h"

// A thing that a handbook reward holds. A tap tells what it is.
class HandBookReward_RewardItem : public Component {
public:
    void Created() override;
    void InitData(int32_t id, int32_t count);

    Button* FIELD(itemButton);
    Image* FIELD(icon);
    Label* FIELD(itemCount);
    CommonItemFrame* FIELD(commonItemFrame);

private:
    int32_t id = 0;
};
COMPONENT(HandBookReward_RewardItem)

void HandBookReward_RewardItem::Created()
{
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void HandBookReward_RewardItem::InitData(int32_t object, int32_t count)
{
    id = object;
    icon->sprite = ComUtil::GetSprite(id);
    itemCount->SetText(Format("x{0}", count));
    commonItemFrame->RefreshUI(id, {.playAnimation = true});
}

// A row of the panel with handbook rewards: the goal, the progress and the reward.
class HandBookRewardItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void SetData(std::shared_ptr<HandBookRewardData> line);

    Image* FIELD(icon);
    Label* FIELD(desText);
    VeliskSlider* FIELD(sliderValue);
    Label* FIELD(sliderText);
    Button* FIELD(recieveButton);
    Image* FIELD(recieveButtonImage);
    Label* FIELD(recieveButtonText);
    Node* FIELD(rewardAllRecieve);
    std::vector<HandBookReward_RewardItem*> FIELD(handBookReward_RewardItems);

private:
    void RefreshUI();
    std::shared_ptr<HandBookRewardData> data;
};
COMPONENT(HandBookRewardItem)

void HandBookRewardItem::Created()
{
    recieveButton->click.Add(this, [this] {
        data->RecieveReward();
        RefreshUI();
    });
}

void HandBookRewardItem::SetData(std::shared_ptr<HandBookRewardData> line)
{
    data = std::move(line);
    RefreshUI();
}

void HandBookRewardItem::RefreshUI()
{
    icon->sprite = UISpriteAtlasMgr::LoadSprite(data->Data().icon);
    desText->SetText(data->Des());
    sliderText->SetText(data->Text());
    sliderValue->SetValueWithOutAnimation(std::min(data->FillAmount(), 1.f));

    bool canReceive = data->CanRecieve(), isOver = data->CheckAllRecieve();
    rewardAllRecieve->SetActive(isOver);
    recieveButton->node->SetActive(!isOver);
    recieveButton->interactable = canReceive;
    recieveButtonImage->sprite = UISpriteAtlasMgr::LoadSprite(canReceive ? "btn_green" : "btn_grey");
    recieveButtonText->style = canReceive ? "green" : "grey";
    if (canReceive) {
        AnalyticsModel::UserDefineEvent(SelfEvent::Handbook_Reward_Reach, data->Data().id);
    }

    const auto rewards = data->RewardList();
    for (size_t i = 0; i < handBookReward_RewardItems.size(); i++) {
        HandBookReward_RewardItem* slot = handBookReward_RewardItems[i];
        slot->node->SetActive(i < rewards.size());
        if (i < rewards.size()) slot->InitData(rewards[i].id, rewards[i].count);
    }
}

// The panel with the rewards of the handbook. Those that can be received come first.
class HandBookRewardUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    ListView* FIELD(content);

private:
    void Refresh();

    // Kept here, because HandBookRewardModel::CheckHaveReward replaces the rows of the model.
    HandBookRewardModel::List lines;
};
COMPONENT(HandBookRewardUICtrl)

void HandBookRewardUICtrl::OnCreate()
{
    content->Rows<HandBookRewardItem>([this](HandBookRewardItem& item, int index) {
        auto line = lines[size_t(index)];
        line->Event_RewardRecieve = Alive(this, [this] { Refresh(); });
        item.SetData(std::move(line));
    });
}

void HandBookRewardUICtrl::OnShow()
{
    UIBase::OnShow();
    Refresh();
}

void HandBookRewardUICtrl::Refresh()
{
    HandBookRewardModel::HandBookRefreshData();
    HandBookRewardModel::Sort();
    lines = HandBookRewardModel::HandBookRewardList();
    content->RefreshWrapContent(int32_t(lines.size()), true);
    content->MoveToTargetPosition(0);
}

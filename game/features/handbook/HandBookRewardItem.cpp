#include "game/features/handbook/HandBookRewardItem.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/features/handbook/HandBookReward_RewardItem.h"
#include "game/features/handbook/HandBookRewardData.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/Loot.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(HandBookRewardItem, engine::VeliskWrapContentItem, icon, desText, sliderValue, sliderText, recieveButton,
       recieveButtonImage, recieveButtonText, rewardAllRecieve, handBookReward_RewardItems)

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

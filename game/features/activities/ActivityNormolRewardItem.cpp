#include "game/features/activities/ActivityNormolRewardItem.h"

#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/ui/CommonItemFrame.h"

FIELDS(ActivityNormolRewardItem, Component, button, marketAvatarBox, imageIcon, rewardMountText, exrtraImage)

void ActivityNormolRewardItem::Created()
{
    button->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
    Tweens::To(exrtraImage, Scale, 1.1f, 1).Loops(-1, Loop::BackAndForth);
}

void ActivityNormolRewardItem::Init(int32_t newId, int32_t count)
{
    id = newId;
    marketAvatarBox->RefreshUI(id, false, true);
    imageIcon->sprite = ComUtil::GetSprite(id);
    rewardMountText->SetText(Format("x{0}", count));
    exrtraImage->SetActive(id == DirectModificationDataID::VIPExp);
}

void ActivityNormolRewardItem::ShowAll(const std::vector<ActivityNormolRewardItem*>& cells,
                                       const std::vector<CommonRewardData>& rewards)
{
    for (size_t i = 0; i < cells.size(); i++) {
        cells[i]->node->SetActive(i < rewards.size());
        if (i < rewards.size()) cells[i]->Init(rewards[i].rewardID, rewards[i].rewardCount);
    }
}

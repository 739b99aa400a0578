#include "game/purse/ActivityNormolRewardItem.h"

#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/ui/CommonItemFrame.h"

COMPONENT(ActivityNormolRewardItem)

void ActivityNormolRewardItem::Created()
{
    button->click.Add(this, [this] { MapObjectMsgUI::Open(showId); });
    Tweens::To(exrtraImage, Scale, 1.1f, 1).Loops(-1, Loop::BackAndForth);
}

void ActivityNormolRewardItem::Init(int32_t id, int32_t count)
{
    showId = id;
    marketAvatarBox->RefreshUI(showId, {.playAnimation = true});
    imageIcon->sprite = ComUtil::GetSprite(showId);
    rewardMountText->SetText(Format("x{0}", count));
    exrtraImage->SetActive(showId == DirectModificationDataID::VIPExp);
}

void ActivityNormolRewardItem::ShowAll(const std::vector<ActivityNormolRewardItem*>& cells,
                                       const std::vector<CommonRewardData>& rewards)
{
    for (size_t i = 0; i < cells.size(); i++) {
        cells[i]->node->SetActive(i < rewards.size());
        if (i < rewards.size()) cells[i]->Init(rewards[i].rewardID, rewards[i].rewardCount);
    }
}

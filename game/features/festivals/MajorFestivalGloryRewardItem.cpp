#include "game/features/festivals/MajorFestivalGloryRewardItem.h"

#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/ui/UIUtil.h"

FIELDS(MajorFestivalGloryRewardItem, VeliskWrapContentItem, bgImage, bgLight, itemButton, itemImage, itemMask,
       itemCount, receivedBG, receivedIcon, dayParent, dayText, line)

void MajorFestivalGloryRewardItem::Created()
{
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(rewardID); });
}

void MajorFestivalGloryRewardItem::SetData(const MajorGloryRewardData& data)
{
    constexpr Vec2 roomForIcon(75, 75);
    rewardID = data.reward.rewardID;
    bool isEmpty = rewardID == 0, isReceived = data.state == MajorGloryRewardData::State::Received;
    itemButton->node->SetActive(!isEmpty);
    itemButton->node->SetScale(data.gloryReward ? 1 : 0.8f);
    if (!isEmpty) {
        for (Image* image : {itemImage, itemMask}) {
            UIUtil::SetSpritePreserveAspectAndSize(image, ComUtil::GetSprite(rewardID), roomForIcon);
        }
    }
    itemCount->SetText(Format("x{0}", data.reward.rewardCount));
    itemCount->SetColor(Color::Hex(data.gloryReward ? 0xAD3F34 : 0x6B5E4B));
    bgImage->sprite = Sprites::Get(data.gloryReward ? "MF_glory_recive_item_3" : "MF_glory_recive_item_1");
    bgImage->SetNativeSize();
    bgLight->node->SetActive(!isEmpty && data.state == MajorGloryRewardData::State::Waiting);
    bgLight->SetNativeSize();
    if (!data.gloryReward) engine::Size.set(*bgLight->node, {126, 122});
    receivedBG->node->SetActive(isReceived);
    receivedBG->SetColor(Color::Hex(isEmpty ? 0x5A5753 : 0x3C2F37));
    receivedIcon->SetActive(isReceived && !isEmpty);
    dayText->SetText(engine::ToText(data.day));
    dayParent->SetActive(data.showDay);
    line->SetActive(data.showLine);
}

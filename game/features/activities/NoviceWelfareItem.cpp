#include "game/features/activities/NoviceWelfareItem.h"

#include "game/features/activities/CheckActivityModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/ui/UIUtil.h"

COMPONENT(NoviceWelfareItem)

void NoviceWelfareItem::Created()
{
    itemButton->click.Add(this, [this] {
        if (data) MapObjectMsgUI::Open(data->reward.rewardID);
    });
}

void NoviceWelfareItem::SetData(std::shared_ptr<const NoviceWelfareGameData> newData)
{
    data = std::move(newData);
    const bool isLast = data->index + 1 == std::ssize(CheckActivityModel::NoviceList());
    UIUtil::SetSpritePreserveAspectAndSize(itemImage, ComUtil::GetSprite(data->reward.rewardID),
                                           Vec2(1, 1) * (isLast ? 150.f : 65.f));
    count->SetText(Format("x {0}", data->reward.rewardCount));
    vipScore->SetText(engine::ToText(data->vipScore));
    constexpr int32_t dayOne = 29100001;  // followed by the texts of the other days
    day->SetText(dayOne + data->index);

    bool isReceived = data->status == RewardStatus::Received, canReceive = data->status == RewardStatus::CanReceive;
    canReceiveImage->SetActive(canReceive);
    receivedBG->SetActive(isReceived);
    receivedBG->SetScale(1);
    receivedIcon->node->SetActive(isReceived);
    receivedIcon->node->SetScale(1.5f);
    PlayCanReceiveAnimation(canReceive);
}

void NoviceWelfareItem::PlayCanReceiveAnimation(bool play)
{
    canReceiveAnimation.Kill();
    imageScaleAnimation.Kill();
    itemImage->node->SetScale(1);
    for (Node* light : {lighting_1, lighting_3}) {
        light->SetAngles({});
        light->SetActive(play);
    }
    if (!play) return;
    Sequence lights;
    for (auto [light, degrees] : {std::pair(lighting_1, 180.f), std::pair(lighting_3, -180.f)}) {
        Tweens::Kill(light);
        lights.Join(Tweens::To(light, engine::RotationMode::Full, degrees, 3).Ease(Ease::Linear));
    }
    canReceiveAnimation = lights.Loops(-1);
    imageScaleAnimation = Tweens::To(itemImage->node, Scale, 0.9f, 1).Ease(Ease::Linear).Loops(-1, Loop::BackAndForth);
}

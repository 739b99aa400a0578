#include "game/features/activities/CheckStageItem.h"

#include "game/features/activities/CheckActivityModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/SharedLooks.h"

FIELDS(CheckStageItem, Component, itemButton, itemImage, lightImage, needDay)

void CheckStageItem::Created()
{
    itemButton->click.Add(this, [this] {
        if (data) Event_OnItemButtonClick.Raise(*this, *data);
    });
}

void CheckStageItem::SetData(std::shared_ptr<CheckStageGameData> stage)
{
    if (data) data->Event_OnRewardStatusChanged.Remove(this, &CheckStageItem::RefreshStatus);
    data = std::move(stage);
    data->Event_OnRewardStatusChanged.Add(this, &CheckStageItem::RefreshStatus);
    needDay->SetText(Format("{0}", data->Day()));
    RefreshStatus();
}

void CheckStageItem::RefreshStatus()
{
    bool canReceive = data->Status() == RewardStatus::CanReceive;
    itemImage->look = data->Status() == RewardStatus::Received ? SharedLooks::GetGreyMaterial() : nullptr;
    if (canReceive && hopping.Running()) return;
    hopping.Kill();
    Anchored.set(*lightImage->node, {0, -35});
    lightImage->node->SetScale(1);
    lightImage->SetColor(canReceive ? Color::Hex(0x914477) : Color(0, 0, 0, 0));
    if (canReceive) hopping = AnimMgr::PlayCanReceiveTipAnimation(lightImage->node);
}

#include "game/purse/PlunderDailyRewardItem.h"

#include "game/presentation/AnimMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(PlunderDailyRewardItem)

void PlunderDailyRewardItem::Created()
{
    stageButton->click.Add(this, [this] { Event_RecieveRewardClick.Raise(stage, state); });
}

void PlunderDailyRewardItem::Refresh(int32_t newStage, PlunderRewardState newState, int32_t needed, float place,
                                     std::string_view icon)
{
    stage = newStage;
    state = newState;
    bool waits = state == PlunderRewardState::WAIT_RECEIVE, isTaken = state == PlunderRewardState::RECEIVE;
    stageText->SetText(std::to_string(needed));
    Anchored.set(*node, {place, 0});
    itemImage->sprite = UISpriteAtlasMgr::LoadSprite(icon);
    itemImage->look = isTaken ? SharedLooks::GetGreyMaterial() : nullptr;
    stageButton->interactable = !isTaken;
    sequeue.Kill();
    Anchored.set(*lightImage->node, {0, -35});
    lightImage->node->SetScale(1);
    lightImage->SetColor(waits ? Color::Hex(0x914477) : Color(0, 0, 0, 0));
    if (waits) sequeue = AnimMgr::PlayCanReceiveTipAnimation(lightImage->node);
}

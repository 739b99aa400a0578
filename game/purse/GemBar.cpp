#include "game/purse/GemBar.h"

#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"

COMPONENT(GemBar)

void GemBar::PlayFlyInAnimationFromUIElement(const Image& uiElement, int32_t changeCount)
{
    // One icon more for every 5 % more gems: 6 icons for 20 gems, 39 for 100, 86 for 1000.
    int32_t icons = changeCount > 1 ? int32_t(std::floor(std::log(float(changeCount)) / std::log(1.05f) - 55)) : 1;
    icons = std::max(icons, 1);
    TipFlyMessage flight = Flight(uiElement.sprite->name, uiElement.node->WorldPosition(), icons);
    for (int32_t i = 0; i < icons; i++) AnimMgr::PlayTipFlyGemAnimation(flight);
}

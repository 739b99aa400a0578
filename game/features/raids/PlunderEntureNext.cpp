#include "game/features/raids/PlunderEntureNext.h"

#include "game/ui/UIAnimation.h"

COMPONENT(PlunderEntureNext)

void PlunderEntureNext::Created()
{
    for (Button* button : {returnButton, oKButton}) {
        button->click.Add(this, [this, stays = button == returnButton] {
            node->SetActive(false);
            if (auto call = std::exchange(closed, nullptr)) call(stays);
        });
    }
}

void PlunderEntureNext::Init(const std::string& gain, std::function<void(bool stays)> onClosed)
{
    closed = std::move(onClosed);
    scoreText->SetText(gain);
    node->SetActive(true);
    PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false);
}

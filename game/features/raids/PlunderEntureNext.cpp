#include "game/features/raids/PlunderEntureNext.h"

#include "game/ui/UIAnimation.h"

FIELDS(PlunderEntureNext, Component, background, scoreText, returnButton, oKButton)

void PlunderEntureNext::Created()
{
    for (Button* button : {returnButton, oKButton}) {
        button->click.Add(this, [this] {
            node->SetActive(false);
            if (auto call = std::exchange(closed, nullptr)) call();
        });
    }
}

void PlunderEntureNext::Init(const std::string& gain, std::function<void()> onClosed)
{
    closed = std::move(onClosed);
    scoreText->SetText(gain);
    node->SetActive(true);
    PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false);
}

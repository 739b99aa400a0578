#include "game/features/raids/PlunderAttributeInterUI.h"

#include "game/ui/UIAnimation.h"

FIELDS(PlunderAttributeInterUI, UIBase, panel, closeButton)

void PlunderAttributeInterUI::OnCreate()
{
    closeButton->click.Add(this, [this] { HideWith(panel); });
}

void PlunderAttributeInterUI::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(panel, UIAnimationEnum::Appear);
}

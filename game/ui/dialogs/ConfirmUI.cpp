#include "game/ui/dialogs/ConfirmUI.h"

#include "engine/scene/Area.h"
#include "game/ui/UIUtil.h"

COMPONENT(ConfirmUI)

void ConfirmUI::OnCreate()
{
    yesButton->click.Add(this, [this] { Answer(true); });
    noButton->click.Add(this, [this] { Answer(false); });
    defaultYesButtonPosition = yesButton->node->area->Anchored();
}

void ConfirmUI::OnShow()
{
    UIBase::OnShow();
    callback = nullptr;
    SetTitleText("");
    for (Label* label : {content, yesText, noText}) label->SetText("");
    noButton->node->SetActive(true);
    SetIsDestructive(false);
    yesButton->node->area->SetAnchored(defaultYesButtonPosition);
}

void ConfirmUI::OnHide()
{
    UIBase::OnHide();
    if (auto call = std::exchange(callback, nullptr)) call(false);
}

void ConfirmUI::SetNoButtonVisible(bool visible)
{
    noButton->node->SetActive(visible);
    yesButton->node->area->SetAnchored({0, yesButton->node->area->Anchored().y});
}

void ConfirmUI::SetIsDestructive(bool isDestructive)
{
    UIUtil::Paint(yesButton, yesText, isDestructive ? "blue" : "green");
    UIUtil::Paint(noButton, noText, isDestructive ? "green" : "blue");
}

void ConfirmUI::Answer(bool yes)
{
    auto call = std::exchange(callback, nullptr);  // the callback may open this dialog again
    Hide();
    if (call) call(yes);
}

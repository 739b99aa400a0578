#include "game/features/alliance/JoinLeagueAnimationPanel.h"

#include "game/ui/UIAnimation.h"

FIELDS(JoinLeagueAnimationPanel, Component, contentText, confirmButton)

void JoinLeagueAnimationPanel::Created()
{
    confirmButton->click.Add(this, [this] { node->SetActive(false); });
}

void JoinLeagueAnimationPanel::ShowUI(const std::string& content)
{
    contentText->SetText(content);
    PlayUIAnimation(node, UIAnimationEnum::Appear).SetMaskEnable(false);
}

#include "game/ui/dialogs/DescribeUI.h"

#include "game/ui/UIAnimation.h"

FIELDS(DescribeUI, UIBase, background, closeButton, titleText, contentText)

void DescribeUI::OnCreate()
{
    closeButton->click.Add(this, [this] { Hide(); });
}

void DescribeUI::OnShow() { PlayUIAnimation(background, UIAnimationEnum::Appear); }

void DescribeUI::RefreshUI(std::string title, std::string content)
{
    titleText->SetText(std::move(title));
    contentText->SetText(std::move(content));
}

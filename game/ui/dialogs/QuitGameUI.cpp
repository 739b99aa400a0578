#include "game/ui/dialogs/QuitGameUI.h"

#include "engine/desktop/Device.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(QuitGameUI, UIBase, background, title, content, yesButton, noButton, yesText, noText)

void QuitGameUI::OnCreate()
{
    title->SetText(L10NMgr::GetText(30600001));
    content->SetText(L10NMgr::GetText(30600002));
    yesText->SetText(L10NMgr::GetText(30600003));
    noText->SetText(L10NMgr::GetText(30600004));
    yesButton->click.Add(this, [this] {
        engine::Device::Quit();
        Hide();
    });
    noButton->click.Add(this, [this] { Hide(); });
}

void QuitGameUI::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(background, UIAnimationEnum::Appear);
}

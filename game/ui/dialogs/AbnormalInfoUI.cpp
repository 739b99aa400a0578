#include "game/ui/dialogs/AbnormalInfoUI.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(AbnormalInfoUI, UIBase, background, titleText, contentText, buttonText, confirmButton)

void AbnormalInfoUI::OnCreate()
{
    titleText->SetText(L10NMgr::GetText(22900018));
    contentText->SetText(L10NMgr::GetText(22900019));
    buttonText->SetText(L10NMgr::GetText(22900020));
    confirmButton->click.Add(this, [this] {
        Hide();
        if (auto call = callback) call();
    });
}

void AbnormalInfoUI::OnShow() { PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false); }

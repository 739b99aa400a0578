#include "game/ui/dialogs/AbnormalInfoUI.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(AbnormalInfoUI, UIBase, background, titleText, contentText, buttonText, confirmButton)

void AbnormalInfoUI::OnCreate()
{
    constexpr int32_t allianceChanged = 22900018, cannotBeJoinedNow = 22900019, searchAgain = 22900020;
    titleText->SetText(L10NMgr::GetText(allianceChanged));
    contentText->SetText(L10NMgr::GetText(cannotBeJoinedNow));
    buttonText->SetText(L10NMgr::GetText(searchAgain));
    confirmButton->click.Add(this, [this] {
        Hide();
        if (auto call = callback) call();
    });
}

void AbnormalInfoUI::OnShow() { PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false); }

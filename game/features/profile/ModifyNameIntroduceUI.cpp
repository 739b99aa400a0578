#include "game/features/profile/ModifyNameIntroduceUI.h"

#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(ModifyNameIntroduceUI, UIBase, backGround, titleText, contentText, continueText, closeButton, continueButton)

void ModifyNameIntroduceUI::OnCreate()
{
    constexpr int32_t firstNewNameIsFree = 27700002, goOn = 27700003;
    titleText->SetText(L10NMgr::GetText(Words::NewName));
    contentText->SetText(Format("{0} {1}", ComUtil::Expression_Warning_1, L10NMgr::GetText(firstNewNameIsFree)));
    continueText->SetText(L10NMgr::GetText(goOn));
    closeButton->click.Add(this, [this] { HideWith(backGround); });
    continueButton->click.Add(this, [this] {
        Hide();
        UIMgr::ShowUI(UIDef::ModifyNameUI);
    });
}

void ModifyNameIntroduceUI::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}

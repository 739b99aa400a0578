#include "game/ui/dialogs/DescriptionWindowUI.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(DescriptionWindowUI, UIBase, panel, titleText, desOneText, desTwoText, okButton, okText)

void DescriptionWindowUI::OnCreate()
{
    titleText->SetText(L10NMgr::GetText(29800002));
    desOneText->SetText(L10NMgr::GetText(29800003));
    desTwoText->SetText(L10NMgr::GetText(29800004));
    okText->SetText(L10NMgr::GetText(29800005));
    okButton->click.Add(this, [this] {
        Event_OnOkButtonClick.Raise();
        HideWith(panel);
    });
}

void DescriptionWindowUI::OnShow() { PlayUIAnimation(panel, UIAnimationEnum::Appear); }

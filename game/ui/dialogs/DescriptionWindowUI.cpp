#include "game/ui/dialogs/DescriptionWindowUI.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(DescriptionWindowUI, UIBase, panel, titleText, desOneText, desTwoText, okButton, okText)

void DescriptionWindowUI::OnCreate()
{
    constexpr int32_t hint = 29800002, mergeThree = 29800003, fiveGiveOneMore = 29800004, allRight = 29800005;
    titleText->SetText(L10NMgr::GetText(hint));
    desOneText->SetText(L10NMgr::GetText(mergeThree));
    desTwoText->SetText(L10NMgr::GetText(fiveGiveOneMore));
    okText->SetText(L10NMgr::GetText(allRight));
    okButton->click.Add(this, [this] {
        Event_OnOkButtonClick.Raise();
        HideWith(panel);
    });
}

void DescriptionWindowUI::OnShow() { PlayUIAnimation(panel, UIAnimationEnum::Appear); }

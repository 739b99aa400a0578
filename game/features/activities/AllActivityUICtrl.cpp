#include "game/features/activities/AllActivityUICtrl.h"

#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/CheckActivityPanel.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(AllActivityUICtrl, UIBase, backGround, checkActivityText, closeButton, checkActivityContent)

void AllActivityUICtrl::OnCreate()
{
    closeButton->click.Add(this, [this] { HideWith(backGround); });
    CheckActivityModel::Event_LoadGameDataOver().Add(this, &AllActivityUICtrl::RefreshTitle);
}

// Each further page brings its tab:
// pending: ActivityTaskUI::Init()
// pending: ChapterChestUI::ShowUI()
// pending: ConsumptionActivityUI::ShowUI()
void AllActivityUICtrl::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
    RefreshTitle();
    checkActivityContent->ShowUI();
}

void AllActivityUICtrl::RefreshTitle()
{
    checkActivityText->SetText(L10NMgr::GetText(CheckActivityModel::IsNovice() ? 28900012 : 28900001));
}

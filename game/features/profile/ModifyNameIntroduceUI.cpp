#include "game/features/profile/ModifyNameIntroduceUI.h"

#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(ModifyNameIntroduceUI, UIBase, backGround, closeButton, continueButton)

void ModifyNameIntroduceUI::OnCreate()
{
    closeButton->click.Add(this, [this] { HideWith(backGround); });
    continueButton->click.Add(this, [this] {
        Hide();
        UIMgr::ShowUI(UIDef::ModifyNameUI);
    });
}

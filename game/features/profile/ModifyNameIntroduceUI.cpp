#include "game/features/profile/ModifyNameIntroduceUI.h"

#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(ModifyNameIntroduceUI, UIBase, continueButton)

void ModifyNameIntroduceUI::OnCreate()
{
    continueButton->click.Add(this, [this] {
        Hide();
        UIMgr::ShowUI(UIDef::ModifyNameUI);
    });
}

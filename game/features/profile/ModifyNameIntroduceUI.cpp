#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// Tells the player, before the first change of name, that this change is free and later ones cost gems.
class ModifyNameIntroduceUI : public UIBase {
public:
    void OnCreate() override;

private:
    Button* FIELD(continueButton);
};
COMPONENT(ModifyNameIntroduceUI)

void ModifyNameIntroduceUI::OnCreate()
{
    continueButton->click.Add(this, [this] {
        Hide();
        UIMgr::ShowUI(UIDef::ModifyNameUI);
    });
}

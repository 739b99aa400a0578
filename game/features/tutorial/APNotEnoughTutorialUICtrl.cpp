#include "game/tables/L10NMgr.h"
#include "game/ui/UIBase.h"

// Explains stamina when the player lacks it for the first time.
class APNotEnoughTutorialUICtrl : public UIBase {
public:
    void OnCreate() override;

    Label* FIELD(contentText);
};
COMPONENT(APNotEnoughTutorialUICtrl)

void APNotEnoughTutorialUICtrl::OnCreate()
{
    constexpr int32_t outOfStamina = 30300065;
    contentText->SetText("<sprite name=tip_icon> " + L10NMgr::GetText(outOfStamina, "<sprite name=icon_ap>"));
}

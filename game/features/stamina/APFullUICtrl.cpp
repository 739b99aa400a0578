#include "game/core/PlayerData.h"
#include "game/ui/UIBase.h"

// Says that the action points are full, so that they no longer recover by themselves.
class APFullUICtrl : public UIBase {
public:
    void OnShow() override;

private:
    Label* FIELD(countText);
};
COMPONENT(APFullUICtrl)

void APFullUICtrl::OnShow()
{
    UIBase::OnShow();
    countText->SetText(engine::ToText(PlayerData::CurrentAP()));
}

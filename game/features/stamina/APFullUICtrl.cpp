#include "game/core/PlayerData.h"
#include "game/ui/UIBase.h"

// Says that the action points are full, so that they no longer recover by themselves.
class APFullUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnShow() override;

private:
    Label* countText = nullptr;
};
FIELDS(APFullUICtrl, UIBase, countText)

void APFullUICtrl::OnShow()
{
    UIBase::OnShow();
    countText->SetText(engine::ToText(PlayerData::CurrentAP()));
}

#include "game/features/stamina/APFullUICtrl.h"

#include "game/core/PlayerData.h"

FIELDS(APFullUICtrl, UIBase, countText)

void APFullUICtrl::OnShow()
{
    UIBase::OnShow();
    countText->SetText(engine::ToText(PlayerData::CurrentAP()));
}

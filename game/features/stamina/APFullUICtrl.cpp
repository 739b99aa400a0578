#include "game/features/stamina/APFullUICtrl.h"

#include "game/core/PlayerData.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(APFullUICtrl, UIBase, backGround, titleText, describeText, tipText, countText, closeButton, okButton, okText)

void APFullUICtrl::OnCreate()
{
    titleText->SetText(L10NMgr::GetText(22300001));
    describeText->SetText(L10NMgr::GetText(22300002));
    tipText->SetText(Format("{0} {1}", ComUtil::Expression_Warning, L10NMgr::GetText(22300003)));
    okText->SetText(L10NMgr::GetText(22300004));
    for (Button* button : {closeButton, okButton}) button->click.Add(this, [this] { HideWith(backGround); });
}

void APFullUICtrl::OnShow()
{
    countText->SetText(engine::ToText(PlayerData::CurrentAP()));
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}

#include "game/features/stamina/APFullUICtrl.h"

#include "game/core/PlayerData.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(APFullUICtrl, UIBase, backGround, titleText, describeText, tipText, countText, closeButton, okButton, okText)

constexpr int32_t pointsFullText = 22300001;
constexpr int32_t timeForAdventureText = 22300002;
constexpr int32_t usePointsText = 22300003;
constexpr int32_t letsGoText = 22300004;

void APFullUICtrl::OnCreate()
{
    titleText->SetText(L10NMgr::GetText(pointsFullText));
    describeText->SetText(L10NMgr::GetText(timeForAdventureText));
    tipText->SetText(Format("{0}{1}", ComUtil::Expression_Warning, L10NMgr::GetText(usePointsText)));
    okText->SetText(L10NMgr::GetText(letsGoText));
    for (Button* button : {closeButton, okButton}) button->click.Add(this, [this] { Hide(); });
}

void APFullUICtrl::OnShow()
{
    countText->SetText(engine::ToText(PlayerData::CurrentAP()));
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}

#include "game/map/unlock/MonsterPowerUnlockTipUICtrl.h"

#include "game/map/MapMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapRows.h"
#include "game/ui/UIAnimation.h"

FIELDS(MonsterPowerUnlockTipUICtrl, UIBase, animRoot, titleText, desText1, desText2, sliderText, sliderValueImage,
       closeButton)

void MonsterPowerUnlockTipUICtrl::OnCreate()
{
    closeButton->click.Add(this, [this] { Hide(); });
    titleText->SetText(L10NMgr::GetText(24100001));
    desText1->SetText(L10NMgr::GetText(24100002));
    desText2->SetText(L10NMgr::GetText(24100003));
}

void MonsterPowerUnlockTipUICtrl::OnShow(std::any parameter)
{
    const auto* area = std::any_cast<const MapUnlockData*>(parameter);
    int32_t power = MapMgr::BiologicalPower();
    sliderText->SetText(Format("{0}/<color=#F3C027FF>{1}</color>", power, area->count));
    sliderValueImage->SetValue(area->count > 0 ? float(power) / float(area->count) : 1);
    PlayUIAnimation(animRoot, UIAnimationEnum::Appear);
}

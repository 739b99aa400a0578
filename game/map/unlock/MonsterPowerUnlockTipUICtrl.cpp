#include "game/map/unlock/MonsterPowerUnlockTipUICtrl.h"

#include "game/map/entities/MapRegistry.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapRows.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MonsterPowerUnlockTipUICtrl, UIBase, animRoot, titleText, desText1, desText2, sliderText, sliderValueImage,
       closeButton)

static constexpr int32_t powerTooLowTitle = 24100001, everyDragonAddsText = 24100002, mergeDragonsText = 24100003;

void MonsterPowerUnlockTipUICtrl::OnCreate()
{
    closeButton->click.Add(this, [this] { Hide(); });
    titleText->SetText(L10NMgr::GetText(powerTooLowTitle));
    desText1->SetText(L10NMgr::GetText(everyDragonAddsText));
    desText2->SetText(L10NMgr::GetText(mergeDragonsText));
}

void MonsterPowerUnlockTipUICtrl::Open(const MapUnlockData& area)
{
    if (auto* panel = UIMgr::ShowUI<MonsterPowerUnlockTipUICtrl>(UIDef::MonsterPowerUnlockTipUI)) panel->Fill(area);
}

void MonsterPowerUnlockTipUICtrl::Fill(const MapUnlockData& area)
{
    int32_t power = MapRegistry::BiologicalPower();
    sliderText->SetText(Format("{0}/<color=#F3C027FF>{1}</color>", power, area.count));
    sliderValueImage->SetValue(area.count > 0 ? float(power) / float(area.count) : 1);
    PlayUIAnimation(animRoot, UIAnimationEnum::Appear);
}

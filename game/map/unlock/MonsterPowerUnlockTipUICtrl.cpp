#include "game/map/unlock/MonsterPowerUnlockTipUICtrl.h"

#include "game/map/entities/MapRegistry.h"
#include "game/tables/MapRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(MonsterPowerUnlockTipUICtrl)

void MonsterPowerUnlockTipUICtrl::Open(const MapUnlockData& area)
{
    if (auto* panel = UIMgr::ShowUI<MonsterPowerUnlockTipUICtrl>(UIDef::MonsterPowerUnlockTipUI)) panel->Fill(area);
}

void MonsterPowerUnlockTipUICtrl::Fill(const MapUnlockData& area)
{
    int32_t power = MapRegistry::BiologicalPower();
    sliderText->SetText(Format("{0}/<color=#F3C027FF>{1}</color>", power, area.count));
    sliderValueImage->SetValue(area.count > 0 ? float(power) / float(area.count) : 1);
}

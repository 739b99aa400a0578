#include "game/map/unlock/AreaOffer.h"

#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

void AreaOffer::Open(const MapUnlockData& area)
{
    if (auto* panel = UIMgr::ShowUI<AreaOffer>(UIDef::AdvancedAreaUnlockTipUI)) panel->InitData(area);
}

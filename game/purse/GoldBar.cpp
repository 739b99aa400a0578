#include "game/purse/GoldBar.h"

#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"

FIELDS(GoldBar, CurrencyBar, slider)

GoldBar::GoldBar()
    : CurrencyBar({PlayerData::CurrentGold, PlayerData::Event_GoldChange, PlayerData::GoldCeiling,
                   PlayerData::Event_GoldCeilingChanged})
{
}

void GoldBar::PlayArrivalSound() const { SoundMgr::PlayGetResource(); }

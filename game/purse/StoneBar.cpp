#include "game/purse/StoneBar.h"

#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"

FIELDS(StoneBar, CurrencyBar, slider)

StoneBar::StoneBar()
    : CurrencyBar({PlayerData::CurrentStone, PlayerData::Event_StoneChange, PlayerData::StoneCeiling,
                   PlayerData::Event_StoneCeilingChanged})
{
}

void StoneBar::PlayArrivalSound() const { SoundMgr::PlayGetResource(); }

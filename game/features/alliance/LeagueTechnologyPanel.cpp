#include "game/features/alliance/LeagueTechnologyPanel.h"

#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeagueTechnologySection.h"
#include "game/features/alliance/LeagueTechnologyUpgradePanel.h"
#include "game/presentation/VFXMgr.h"

FIELDS(LeagueTechnologyPanel, Component, attackSection, hpSection, leagueTechnologyUpgradePanel)

void LeagueTechnologyPanel::Created()
{
    for (LeagueTechnologySection* section : {attackSection, hpSection}) {
        section->Event_Donate.Add(this, [this, section](int32_t index) { Donate(*section, index); });
    }
    // Prices that the player cannot pay have another colour, so the page is redrawn when his currencies change.
    for (Event<int32_t>* change :
         {&PlayerData::Event_GoldChange(), &PlayerData::Event_DiamondChange(), &PlayerData::Event_StoneChange()}) {
        change->Add(this, [this](int32_t) {
            if (LeagueModel::LeaguePlayer()) Refresh();
        });
    }
}

void LeagueTechnologyPanel::ShowUI()
{
    Refresh();
    leagueTechnologyUpgradePanel->node->SetActive(false);
}

void LeagueTechnologyPanel::Refresh()
{
    attackSection->Refresh(false);
    hpSection->Refresh(false);
}

void LeagueTechnologyPanel::Donate(LeagueTechnologySection& section, int32_t index)
{
    auto donated = [this, &section](int32_t levelBefore) {
        if (!node->IsActiveInTree()) return;
        SoundMgr::PlaySfxUnionDonate();
        VFXMgr::PlayDonateVFX(section.particlePosition);
        section.Refresh(true);
        if (section.Level() > levelBefore) leagueTechnologyUpgradePanel->ShowUI(section, levelBefore);
    };
    LeagueModel::DonateCurrencyForTechnology(section.Type(), size_t(index), Alive(this, donated));
}

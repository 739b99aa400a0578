#include "game/features/alliance/LeagueTechnologyUpgradePanel.h"

#include "engine/motion/Particles.h"
#include "game/audio/SoundMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeagueTechnologySection.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(LeagueTechnologyUpgradePanel, Component, background, particle, typeIcon, oldLevelText, newLevelText, bonusText,
       oldBonusText, newBonusText, confirmButton)

void LeagueTechnologyUpgradePanel::Created()
{
    confirmButton->click.Add(this, [this] { node->SetActive(false); });
}

void LeagueTechnologyUpgradePanel::ShowUI(const LeagueTechnologySection& technology, int32_t oldLevel)
{
    int32_t type = technology.Type(), newLevel = technology.Level();
    oldLevelText->SetText(Words::AllianceLevel, oldLevel);
    newLevelText->SetText(Words::AllianceLevel, newLevel);
    bonusText->SetText(technology.Title());
    oldBonusText->SetText(Format("{0}", LeagueModel::GetTechnologyAddOn(type, oldLevel)));
    newBonusText->SetText(Format("{0}", LeagueModel::GetTechnologyAddOn(type, newLevel)));
    typeIcon->sprite = UISpriteAtlasMgr::LoadSprite(technology.Icon());

    particle->SetActive(false);
    node->SetActive(true);
    background->SetScale(0.6f);
    Tweens::To(background, Scale, 1, 0.3f).Ease(Ease::OutBack);
    celebration.Stop();
    celebration = Run(Celebrate());
}

Routine LeagueTechnologyUpgradePanel::Celebrate()
{
    co_await RealSeconds(0.2f);
    SoundMgr::PlayTechnologyUpgrade();
    co_await RealSeconds(1);
    particle->SetActive(true);
    particle->Get<engine::Particles>()->Play();  // by itself the effect begins only once
}

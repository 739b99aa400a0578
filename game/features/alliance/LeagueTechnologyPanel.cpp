#include "game/features/alliance/LeagueTechnologyPanel.h"

#include <game_data.pb.h>

#include "engine/motion/Particles.h"
#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"
#include "game/ui/UISpriteAtlasMgr.h"

using namespace GameProto;

// A half of LeagueTechnologyPanel: one of the two technologies with its level, the progress to the next level, and what
// a donation costs.
class LeagueTechnologySection : public Component {
public:
    void Created() override;
    void Refresh(bool playAnimation);

    int32_t Type() const { return type; }
    int32_t Title() const { return title; }
    const std::string& Icon() const { return iconName; }
    int32_t Level() const { return LeagueModel::TechnologyLevel(type); }
    const AllianceScienceData* Row() const;

    Event<int32_t> Event_Donate;  // the index of the chosen price in AllianceScienceData::singleCost
    Node* FIELD(particlePosition);

private:
    Node *FIELD(normal), *FIELD(max);
    Image* FIELD(picture);
    Label* FIELD(titleText);
    Label *FIELD(levelText), *FIELD(currentText), *FIELD(nextText), *FIELD(countText), *FIELD(totalText);
    VeliskSlider* FIELD(slider);
    // Two of each: for the small and the large donation.
    std::vector<Button*> FIELD(donateButton);
    std::vector<Image*> FIELD(currencyIcon);
    std::vector<Label*> FIELD(priceText);

    // Set by the template. title, now and next are ids of texts.
    int32_t FIELD(type) = 0, FIELD(title) = 0, FIELD(now) = 0, FIELD(next) = 0;
    std::string FIELD(iconName);
};
COMPONENT(LeagueTechnologySection)

void LeagueTechnologySection::Created()
{
    picture->sprite = UISpriteAtlasMgr::LoadSprite(iconName);
    titleText->SetText(title);
    for (size_t i = 0; i < donateButton.size(); i++) {
        donateButton[i]->click.Add(this, [this, i] { Event_Donate.Raise(int32_t(i)); });
    }
}

const AllianceScienceData* LeagueTechnologySection::Row() const
{
    return LeagueModel::GetTechnologyTableData(type, Level());
}

void LeagueTechnologySection::Refresh(bool playAnimation)
{
    const AllianceScienceData* row = Row();
    levelText->SetText(Words::AllianceLevel, Level());
    bool canRise = row && row->singleCost.size() >= priceText.size() && Level() < LeagueModel::MaxTechnologyLevel();
    normal->SetActive(canRise);
    max->SetActive(!canRise);
    if (!canRise) return;

    currentText->SetText(now, LeagueModel::GetTechnologyAddOn(type, Level()));
    nextText->SetText(next, LeagueModel::GetTechnologyAddOn(type, Level() + 1));
    for (size_t i = 0; i < priceText.size(); i++) {
        currencyIcon[i]->sprite = ComUtil::GetSprite(row->currency);
        priceText[i]->SetText(Format("{0}", row->singleCost[i]));
        ComUtil::SetCurrencyCount(row->currency, row->singleCost[i], priceText[i]);
    }

    int32_t count = type == BLACK_TECH_TYPE_ATTACK ? LeagueModel::AttackDonateCount() : LeagueModel::HPDonateCount();
    countText->SetText(Format("{0}", count));
    totalText->SetText(Format("{0}", row->cost));
    float part = row->cost > 0 ? float(count) / float(row->cost) : 1;
    playAnimation ? slider->SetValue(part) : slider->SetValueWithOutAnimation(part);
}

// Celebrates that the player's donation has raised a technology to its next level.
class LeagueTechnologyUpgradePanel : public Component {
public:
    void Created() override;
    void ShowUI(const LeagueTechnologySection& technology, int32_t oldLevel);

private:
    Routine Celebrate();

    Node* FIELD(background);
    Node* FIELD(particle);
    Image* FIELD(typeIcon);
    Label *FIELD(oldLevelText), *FIELD(newLevelText);
    Label *FIELD(bonusText), *FIELD(oldBonusText), *FIELD(newBonusText);
    Button* FIELD(confirmButton);
    RoutineHandle celebration;
};
COMPONENT(LeagueTechnologyUpgradePanel)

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

COMPONENT(LeagueTechnologyPanel)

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

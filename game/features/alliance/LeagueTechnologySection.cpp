#include "game/features/alliance/LeagueTechnologySection.h"

#include <game_data.pb.h>

#include "game/features/alliance/LeagueModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"
#include "game/ui/UISpriteAtlasMgr.h"

using namespace GameProto;

FIELDS(LeagueTechnologySection, Component, particlePosition, normal, max, levelText, currentText, nextText, countText,
       totalText, slider, donateButton, currencyIcon, priceText, picture, titleText, type, title, now, next, iconName)

void LeagueTechnologySection::Created()
{
    picture->sprite = UISpriteAtlasMgr::LoadSprite(iconName);
    titleText->SetText(title);
    for (size_t i = 0; i < donateButton.size(); i++) {
        donateButton[i]->click.Add(this, [this, i] { Event_Donate.Raise(int32_t(i)); });
    }
}

int32_t LeagueTechnologySection::Level() const { return LeagueModel::TechnologyLevel(type); }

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

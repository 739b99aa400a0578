#include "game/features/alliance/LeagueIconItem.h"

FIELDS(LeagueIconItem, engine::VeliskWrapContentItem, itemButton, leagueIcon, selected, selectedMark)

void LeagueIconItem::Created()
{
    itemButton->click.Add(this, [this] { Event_OnIconClick.Raise(Index()); });
}

void LeagueIconItem::SetData(const LeagueIconItemData& data)
{
    leagueIcon->sprite = data.sprite;
    selected->SetActive(data.isSelected);
    selectedMark->SetActive(data.isSelected);
}

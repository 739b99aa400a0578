#include "game/features/alliance/LeagueConditionItem.h"

FIELDS(LeagueConditionItem, engine::VeliskWrapContentItem, itemButton, trophyIcon, describeText, selectedMark)

void LeagueConditionItem::Created()
{
    itemButton->click.Add(this, [this] { Event_OnItemClick.Raise(Index()); });
}

void LeagueConditionItem::SetData(const LeagueConditionItemData& data)
{
    trophyIcon->node->SetActive(data.conditionValue > 0);
    describeText->SetText(data.describe);
    selectedMark->SetActive(data.isSelected);
}

#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueData.h"

// A row of EditLeagueConditionPanel: a condition for joining, such as a number of trophies.
class LeagueConditionItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void SetData(const LeagueConditionItemData& data);

    Event<int32_t> Event_OnItemClick;

private:
    Button* itemButton = nullptr;
    Image* trophyIcon = nullptr;
    Label* describeText = nullptr;
    Node* selectedMark = nullptr;
};

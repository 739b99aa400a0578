#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueModel.h"

// The column headers over a list of members. A tap sorts by that column, highest first, and the next tap lowest first.
class LeagueSortHeader : public Component {
public:
    void Created() override;

    LeagueModel::SortTag currentTag = LeagueModel::SortTag::None;
    Event<> Event_Changed;

private:
    void Refresh();

    // By column, in the order of SortTag, which has two tags for each column.
    std::vector<Button*> FIELD(sortButton);
    std::vector<Image*> FIELD(sortImage);
    std::vector<Node*> FIELD(sortArrow);
    Color FIELD(chosenColor);
};

#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueModel.h"

// The heads of the columns over a list of members. A press sorts by that column, downwards first, then the other way.
class LeagueSortHeader : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    LeagueModel::SortTag currentTag = LeagueModel::SortTag::None;
    Event<> Event_Changed;

private:
    void Refresh();

    // In the order of the tags, of which each column has two.
    std::vector<Button*> sortButton;
    std::vector<Image*> sortImage;
    std::vector<Node*> sortArrow;
};

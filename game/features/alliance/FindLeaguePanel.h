#pragma once
#include "game/features/alliance/LeagueItem.h"

// The base of the pages that list alliances to players who have none. Its rows let the player join, apply, or look at
// an alliance's members.
class FindLeaguePanel : public Component {
protected:
    void Listen(LeagueItem& row);
    virtual void ShowRows() = 0;    // draws the rows again, after the player has applied to one of them
    virtual void FindOthers() = 0;  // replaces the list, when it turns out to be out of date

private:
    void SayThatLeagueHasChanged();
};

#pragma once
#include "game/features/alliance/LeagueItem.h"

// What the pages have in common on which players find an alliance: joining it or applying, and its own page.
class FindLeaguePanel : public Component {
protected:
    void Listen(LeagueItem& row);
    virtual void ShowRows() = 0;    // anew: the player has applied somewhere
    virtual void FindOthers() = 0;  // what is shown is out of date

private:
    void SayThatItHasChanged();
};

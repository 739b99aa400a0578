#pragma once
#include <map>

#include "game/features/alliance/LeagueItem.h"
#include "game/net/Request.h"

// What the pages have in common on which players find an alliance: joining it or applying, and its own page.
class FindLeaguePanel : public Component {
protected:
    void Listen(LeagueItem& row);
    virtual void ShowRows() = 0;    // anew: the player has applied somewhere
    virtual void FindOthers() = 0;  // what is shown is out of date

private:
    void Join(const LeagueBaseData& league);
    void Apply(const LeagueBaseData& league);
    void SayThatItHasChanged();

    Request joinRequest{Books::Yes};
    std::map<int32_t, Request> applyRequests;  // by alliance: several may be under way at once
};

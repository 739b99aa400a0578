#pragma once
#include "game/features/alliance/FindLeaguePanel.h"

// The page on which a player searches for alliances by name.
class SearchLeaguePanel : public FindLeaguePanel {
public:
    void Created() override;
    void Update() override;
    void ShowUI();

protected:
    void ShowRows() override;
    void FindOthers() override;

private:
    void Present(const std::vector<LeagueBaseData>& found);

    InputField* FIELD(searchInput);
    Button *FIELD(searchButton), *FIELD(clearButton);
    Label* FIELD(searchText);
    ListView* FIELD(searchScrollView);
    Node* FIELD(searchAnim);  // shown during a search, until the player leaves the page

    std::vector<LeagueBaseData> searchList;
    int32_t searchTimer = 0, showResultsTimer = 0;  // timers: until the next search, and until the results are shown
};

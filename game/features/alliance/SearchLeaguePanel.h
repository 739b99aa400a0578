#pragma once
#include "game/features/alliance/FindLeaguePanel.h"

// The page on which a player searches for alliances by name.
class SearchLeaguePanel : public FindLeaguePanel {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void ShowUI();

protected:
    void ShowRows() override;
    void FindOthers() override;

private:
    void Present(const std::vector<LeagueBaseData>& found);

    InputField* searchInput = nullptr;
    Button *searchButton = nullptr, *clearButton = nullptr;
    Label* searchText = nullptr;
    ListView* searchScrollView = nullptr;
    Node* searchAnim = nullptr;  // shown during a search, until the player leaves the page

    std::vector<LeagueBaseData> searchList;
    int32_t searchTimer = 0, showResultsTimer = 0;  // timers: until the next search, and until the results are shown
};

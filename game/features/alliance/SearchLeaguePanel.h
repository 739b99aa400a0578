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
    Routine Present(std::vector<LeagueBaseData> found);

    InputField* searchInput = nullptr;
    Button *searchButton = nullptr, *clearButton = nullptr;
    Label* searchText = nullptr;
    ListView* searchScrollView = nullptr;
    Node* searchAnim = nullptr;  // shown while a search is under way

    std::vector<LeagueBaseData> searchList;
    int32_t searchTimer = 0;
    RoutineHandle presenting;
};

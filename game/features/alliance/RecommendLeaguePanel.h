#pragma once
#include "game/features/alliance/FindLeaguePanel.h"

// The page with alliances that the server recommends, three at a time.
class RecommendLeaguePanel : public FindLeaguePanel {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void ShowUI();

protected:
    void ShowRows() override;
    void FindOthers() override;

private:
    void RefreshRecommendListWithAnimation();

    std::vector<LeagueItem*> recommendList;
    Button* refreshButton = nullptr;
    Label* refreshText = nullptr;
    int32_t refreshTimer = 0;
    Tween flip;
};

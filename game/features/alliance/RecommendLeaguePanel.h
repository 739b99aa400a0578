#pragma once
#include "game/features/alliance/FindLeaguePanel.h"

// Three alliances at a time that the server recommends.
class RecommendLeaguePanel : public FindLeaguePanel {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void ShowUI() { ShowRows(); }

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

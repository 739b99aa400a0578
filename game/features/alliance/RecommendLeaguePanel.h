#pragma once
#include "game/features/alliance/FindLeaguePanel.h"

// The page with alliances that the server recommends, three at a time. The button for their language is hidden.
class RecommendLeaguePanel : public FindLeaguePanel {
public:
    void Created() override;
    void Update() override;
    void ShowUI();

protected:
    void ShowRows() override;
    void FindOthers() override;

private:
    void RefreshRecommendListWithAnimation();
    void RefreshLanguage();

    std::vector<LeagueItem*> FIELD(recommendList);
    Button* FIELD(refreshButton);
    Label* FIELD(refreshText);
    Button* FIELD(langeageButton);
    Image* FIELD(languageFlag);
    Label* FIELD(languageText);
    int32_t refreshTimer = 0;
    Tween flip;
};

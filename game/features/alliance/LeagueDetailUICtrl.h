#pragma once
#include "game/features/alliance/LeagueData.h"
#include "game/ui/UIBase.h"

class LeagueSortHeader;

// Another alliance and its members. It is opened with the server's Alliance_response_data.
class LeagueDetailUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow(std::any parameter) override;

private:
    void RefreshUI(const LeagueBaseData& league);
    void RefreshWrapContent();

    Node* background = nullptr;
    Button* closeButton = nullptr;
    Image *leagueIcon = nullptr, *languageFlag = nullptr, *trophyIcon = nullptr;
    Label *leagueName = nullptr, *memberText = nullptr, *conditionText = nullptr, *noticeText = nullptr;
    LeagueSortHeader* sortHeader = nullptr;
    ListView* memberList = nullptr;

    std::vector<LeaguePlayerData> members;
};

#pragma once
#include "game/features/alliance/LeagueData.h"
#include "game/ui/UIBase.h"

namespace GameProto {
class Alliance_response_data;
}

class LeagueSortHeader;

// The window about another alliance: its conditions, its notice and its members.
class LeagueDetailUICtrl : public UIBase {
public:
    static void Open(const GameProto::Alliance_response_data& data);

    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    void Fill(const GameProto::Alliance_response_data& data);
    void RefreshUI(const LeagueBaseData& league);
    void RefreshWrapContent();

    Image *leagueIcon = nullptr, *languageFlag = nullptr, *trophyIcon = nullptr;
    Label *leagueName = nullptr, *memberText = nullptr, *conditionText = nullptr, *noticeText = nullptr;
    Label* closedText = nullptr;
    LeagueSortHeader* sortHeader = nullptr;
    ListView* memberList = nullptr;

    std::vector<LeaguePlayerData> members;
};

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

    void OnCreate() override;

private:
    void Fill(const GameProto::Alliance_response_data& data);
    void RefreshUI(const LeagueBaseData& league);
    void RefreshWrapContent();

    Image *FIELD(leagueIcon), *FIELD(languageFlag), *FIELD(trophyIcon);
    Label *FIELD(leagueName), *FIELD(memberText), *FIELD(conditionText), *FIELD(noticeText), *FIELD(closedText);
    LeagueSortHeader* FIELD(sortHeader);
    ListView* FIELD(memberList);

    std::vector<LeaguePlayerData> members;
};

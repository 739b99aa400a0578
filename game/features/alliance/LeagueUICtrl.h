#pragma once
#include "game/ui/UIBase.h"

class CreateLeaguePanel;
class ExitLeaguePanel;
class JoinLeagueAnimationPanel;
class LeagueBossPanel;
class LeagueMemberPanel;
class LeagueShopPanel;
class LeagueTechnologyPanel;
class LeagueUpgradePanel;
class RecommendLeaguePanel;
class SearchLeaguePanel;
class PageTab;

// The window about alliances. A member sees his alliance on four pages; a player without one can join or found one.
class LeagueUICtrl : public UIBase {
public:
    enum class NotJoinedLabel { Recommend, Create, Search };
    enum class JoinedLabel { Member, Technology, Shop, Boss };

    void OnCreate() override;
    void OnShow() override;

    void ShowPanel(JoinedLabel label);

private:
    void RefreshUI();
    void CloseDialogs();
    void RefreshNotJoined();
    void RefreshJoined();
    void RefreshTabMarks();
    void RefreshLeagueBaseInfo();
    void Welcome(int32_t text);

    Node *FIELD(notjoinedView), *FIELD(joinedView);
    Button* FIELD(levelButton);
    Image* FIELD(leagueIcon);
    Label *FIELD(leagueName), *FIELD(levelText), *FIELD(memberCountText), *FIELD(announcementText);
    Node* FIELD(announcement);

    // In the order of NotJoinedLabel and JoinedLabel.
    std::vector<PageTab*> FIELD(notjoinedTab), FIELD(joinedTab);
    RecommendLeaguePanel* FIELD(recommendPanel);
    CreateLeaguePanel* FIELD(createPanel);
    SearchLeaguePanel* FIELD(searchPanel);
    LeagueMemberPanel* FIELD(memberPanel);
    LeagueTechnologyPanel* FIELD(technologyPanel);
    LeagueShopPanel* FIELD(shopPanel);
    LeagueBossPanel* FIELD(bossPanel);

    ExitLeaguePanel* FIELD(exitLeaguePanel);
    JoinLeagueAnimationPanel* FIELD(joinLeagueAnimationPanel);
    LeagueUpgradePanel* FIELD(leagueUpgradePanel);

    NotJoinedLabel notjoinedLabel = NotJoinedLabel::Recommend;
    JoinedLabel joinedLabel = JoinedLabel::Member;
    // When the player joins after closing the window, he is welcomed as soon as he opens it again, unless the
    // connection broke meanwhile. The id of the welcome text, or 0.
    int32_t delayedWelcome = 0;
};

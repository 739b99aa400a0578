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

// The alliance's window. Members see their alliance with its pages, all others how to get into one.
class LeagueUICtrl : public UIBase {
public:
    enum class NotJoinedLabel { Recommend, Create, Search };
    enum class JoinedLabel { Member, Technology, Shop, Boss };

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void ShowPanel(JoinedLabel label);

private:
    void RefreshUI();
    void CloseDialogs();
    void RefreshNotJoined();
    void RefreshJoined();
    void RefreshLeagueBaseInfo();
    void Welcome(int32_t text);

    Node *background = nullptr, *notjoinedView = nullptr, *joinedView = nullptr;
    Button *notjoinedCloseButton = nullptr, *joinedCloseButton = nullptr, *levelButton = nullptr;
    Image* leagueIcon = nullptr;
    Label *leagueName = nullptr, *levelText = nullptr, *memberCountText = nullptr, *announcementText = nullptr;
    Node* announcement = nullptr;

    // In the order of their labels.
    std::vector<PageTab*> notjoinedTab, joinedTab;
    RecommendLeaguePanel* recommendPanel = nullptr;
    CreateLeaguePanel* createPanel = nullptr;
    SearchLeaguePanel* searchPanel = nullptr;
    LeagueMemberPanel* memberPanel = nullptr;
    LeagueTechnologyPanel* technologyPanel = nullptr;
    LeagueShopPanel* shopPanel = nullptr;
    LeagueBossPanel* bossPanel = nullptr;

    ExitLeaguePanel* exitLeaguePanel = nullptr;
    JoinLeagueAnimationPanel* joinLeagueAnimationPanel = nullptr;
    LeagueUpgradePanel* leagueUpgradePanel = nullptr;

    NotJoinedLabel notjoinedLabel = NotJoinedLabel::Recommend;
    JoinedLabel joinedLabel = JoinedLabel::Member;
    int32_t delayedWelcome = 0, newcomer = 0;  // that player has joined while the window was closed
};

#pragma once
#include "engine/Names.h"

class EditLeaguePanel;
class LeagueApplyListPanel;
class LeagueSortHeader;
class PlayerShortcutPanel;

// The page with the members of the player's alliance. Here he can leave it, and its leader can edit it and decide about
// applicants.
class LeagueMemberPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI();
    void CloseWindows();  // closes the dialogs over the page

    Event<> Event_OnQuitButtonClick;

private:
    void RefreshApplyCount();
    void RefreshMemberList();
    void Appoint(int32_t userID);

    LeagueSortHeader* sortHeader = nullptr;
    ListView* memberList = nullptr;
    Button *quitButton = nullptr, *editButton = nullptr, *applyListButton = nullptr;
    Node* redPoint = nullptr;
    Label *editText = nullptr, *applyListText = nullptr, *applyCountText = nullptr;
    PlayerShortcutPanel* playerShortcutPanel = nullptr;
    LeagueApplyListPanel* leagueApplyListPanel = nullptr;
    EditLeaguePanel* editLeaguePanel = nullptr;
};

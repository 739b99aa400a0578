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
    void Created() override;
    void ShowUI();
    void CloseWindows();  // closes the dialogs over the page

    Event<> Event_OnQuitButtonClick;

private:
    void RefreshApplyCount();
    void RefreshMemberList();
    void Appoint(int32_t userID);

    LeagueSortHeader* FIELD(sortHeader);
    ListView* FIELD(memberList);
    Button *FIELD(quitButton), *FIELD(editButton), *FIELD(applyListButton);
    Node* FIELD(redPoint);
    Label *FIELD(editText), *FIELD(applyListText), *FIELD(applyCountText);
    PlayerShortcutPanel* FIELD(playerShortcutPanel);
    LeagueApplyListPanel* FIELD(leagueApplyListPanel);
    EditLeaguePanel* FIELD(editLeaguePanel);
};

#pragma once
#include "game/ui/UIBase.h"

// A player whose avatar was tapped.
struct PlayerMsgData {
    Vec3 postion;  // world position of the bubble
    std::string userName;
    int32_t userId = 0;
    int32_t level = 0;
    int64_t time = 0;             // not used, like the level
    std::string sendAddBlackMsg;  // the player's message that a report would be about, if any
};

// A bubble beside another player's avatar, with buttons for the player's card and for the form to report the player.
class PlayerMsgUI : public UIBase {
public:
    static void Open(PlayerMsgData player);

    void OnCreate() override;
    bool GoBack() override { return Close(), true; }
    void Close();  // called when the player touches the screen beside the bubble

private:
    void Fill(PlayerMsgData player);
    void OnMoreInfoButtonClick();
    void OnReportButtonClick();

    Node *FIELD(msgMask), *FIELD(playerMsgImage);
    Label* FIELD(playerMsgText);
    Button *FIELD(moreInfoButton), *FIELD(reportButton);

    PlayerMsgData currentPlayer;
    Tween size;
};

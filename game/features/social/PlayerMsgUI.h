#pragma once
#include "game/ui/UIBase.h"

// Somebody whose face was tapped, and where on the screen.
struct PlayerMsgData {
    Vec3 postion;
    std::string userName;
    int32_t userId = 0;
    int32_t level = 0;
    int64_t time = 0;
    std::string sendAddBlackMsg;  // what they have written, when that is to be reported
};

// A bubble beside another player's face, from which their card and the form to report them are opened.
class PlayerMsgUI : public UIBase {
public:
    static void Open(PlayerMsgData player);

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void Close();  // a touch beside it

private:
    void Fill(PlayerMsgData player);
    void OnMoreInfoButtonClick();
    void OnReportButtonClick();

    Node *msgMask = nullptr, *playerMsgImage = nullptr;
    Label *playerMsgText = nullptr, *moreInfoText = nullptr, *reportButtonText = nullptr;
    Button *moreInfoButton = nullptr, *reportButton = nullptr;

    PlayerMsgData currentPlayer;
    Tween size;
};

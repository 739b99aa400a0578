#pragma once
#include "game/features/players/PlayerMsgUI.h"

// The form in which the player reports another player for bad behavior.
class ReportPanelUI : public UIBase {
public:
    static void Open(PlayerMsgData player);

    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    void Fill(PlayerMsgData player);
    void OnReportOkButton();

    Button* reportOkButton = nullptr;
    Label* reportPlayerText = nullptr;
    std::vector<engine::Toggle*> bothToggleList;  // the reasons

    PlayerMsgData chatData;
};

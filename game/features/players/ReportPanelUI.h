#pragma once
#include "game/features/players/PlayerMsgUI.h"

// The form in which the player reports another player for bad behavior.
class ReportPanelUI : public UIBase {
public:
    static void Open(PlayerMsgData player);

    void OnCreate() override;

private:
    void Fill(PlayerMsgData player);
    void OnReportOkButton();

    Button* FIELD(reportOkButton);
    Label* FIELD(reportPlayerText);
    std::vector<engine::Toggle*> FIELD(bothToggleList);  // the reasons

    PlayerMsgData chatData;
};

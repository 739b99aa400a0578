#pragma once
#include "game/features/social/PlayerMsgUI.h"

// The form by which players tell of another one's bad manners. It is opened with his PlayerMsgData.
class ReportPanelUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow(std::any player) override;

private:
    void OnReportOkButton();

    Node* reportPanel = nullptr;
    Button *reportCloseButton = nullptr, *reportCancelButton = nullptr, *reportOkButton = nullptr;
    Label* reportPlayerText = nullptr;
    std::vector<engine::Toggle*> bothToggleList;  // the reasons

    PlayerMsgData chatData;
    Request report;
};

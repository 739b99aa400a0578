#pragma once
#include "game/ui/dialogs/VeliskMessageBoxBase.h"

// A message box with a single button.
class VeliskMessageBoxError : public VeliskMessageBoxBase {
public:
    void Bind(Binder& binder) override;
    void InitializeMessageBox() override { Connect(confirmButton, Event_ConfirmButtonClick); }
    void CloseMessageBox() override;

    void ShowUI(std::string title, std::string content, std::string buttonName, Action buttonAction);

private:
    Label* confirmText = nullptr;

    Action Event_ConfirmButtonClick;
};

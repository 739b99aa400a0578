#pragma once
#include "game/ui/dialogs/VeliskMessageBoxBase.h"

// A message box with buttons to confirm, to cancel and to close.
class VeliskMessageBoxConfirm : public VeliskMessageBoxBase {
public:
    void Bind(Binder& binder) override;
    void InitializeMessageBox() override;
    void CloseMessageBox() override;

    void ShowUI(std::string title, std::string content, std::string confirm, std::string cancel, Action confirmAction,
                Action cancelAction, Action closeAction);

private:
    Label* confirmButtonText = nullptr;
    Button* cancleButton = nullptr;
    Label* cancleButtonText = nullptr;
    Button* closeButton = nullptr;

    Action Event_OnConfirmButtonClick, Event_OnCancleButtonClick, Event_OnCloseButtonClick;
};

#pragma once
#include "game/ui/dialogs/VeliskMessageBoxBase.h"

// A message box with buttons to confirm, to cancel and to close.
class VeliskMessageBoxConfirm : public VeliskMessageBoxBase {
public:
    void InitializeMessageBox() override;
    void CloseMessageBox() override;

    void ShowUI(std::string title, std::string content, std::string confirm, std::string cancel, Action confirmAction,
                Action cancelAction, Action closeAction);

private:
    Label* FIELD(confirmButtonText);
    Button* FIELD(cancleButton);
    Label* FIELD(cancleButtonText);
    Button* FIELD(closeButton);

    Action Event_OnConfirmButtonClick, Event_OnCancleButtonClick, Event_OnCloseButtonClick;
};

#pragma once
#include "game/ui/dialogs/VeliskMessageBoxBase.h"

// A message to agree to, to turn down or just to close.
class VeliskMessageBoxConfirm : public VeliskMessageBoxBase {
public:
    void Bind(Binder& binder) override;
    void InitializeMessageBox() override;
    void CloseMessageBox() override;

    void ShowUI(std::string title, std::string content, std::string confirm, std::string cancle, Action confirmAction,
                Action cancleAction, Action closeAction);

private:
    Label* confirmButtonText = nullptr;
    Button* cancleButton = nullptr;
    Label* cancleButtonText = nullptr;
    Button* closeButton = nullptr;

    Action confirmed, cancelled, closed;
};

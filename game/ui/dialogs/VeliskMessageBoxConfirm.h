#pragma once
#include "game/ui/dialogs/VeliskMessageBoxBase.h"

// A message to agree to, to turn down or just to close.
class VeliskMessageBoxConfirm : public VeliskMessageBoxBase {
public:
    void Bind(engine::Binder& binder) override;
    void InitializeMessageBox() override;
    void CloseMessageBox() override;

    void ShowUI(std::string title, std::string content, std::string confirm, std::string cancle, Action confirmAction,
                Action cancleAction, Action closeAction);

private:
    engine::Label* confirmButtonText = nullptr;
    engine::Button* cancleButton = nullptr;
    engine::Label* cancleButtonText = nullptr;
    engine::Button* closeButton = nullptr;

    Action confirmed, cancelled, closed;
};

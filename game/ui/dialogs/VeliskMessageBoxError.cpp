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
FIELDS(VeliskMessageBoxError, VeliskMessageBoxBase, confirmText)

void VeliskMessageBoxError::CloseMessageBox()
{
    VeliskMessageBoxBase::CloseMessageBox();
    Event_ConfirmButtonClick = nullptr;
}

void VeliskMessageBoxError::ShowUI(std::string title, std::string content, std::string buttonName, Action buttonAction)
{
    titleText->SetText(std::move(title));
    contentText->SetText(std::move(content));
    confirmText->SetText(std::move(buttonName));
    Event_ConfirmButtonClick = std::move(buttonAction);
}

#include "game/ui/dialogs/VeliskMessageBoxBase.h"

// A message box with a single button.
class VeliskMessageBoxError : public VeliskMessageBoxBase {
public:
    void InitializeMessageBox() override { Connect(confirmButton, Event_ConfirmButtonClick); }
    void CloseMessageBox() override;

    void ShowUI(std::string title, std::string content, std::string buttonName, Action buttonAction);

private:
    Label* FIELD(confirmText);

    Action Event_ConfirmButtonClick;
};
COMPONENT(VeliskMessageBoxError)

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

#include "game/ui/dialogs/VeliskMessageBoxError.h"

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

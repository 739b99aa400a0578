#include "game/ui/dialogs/VeliskMessageBoxConfirm.h"

COMPONENT(VeliskMessageBoxConfirm)

void VeliskMessageBoxConfirm::InitializeMessageBox()
{
    Connect(confirmButton, Event_OnConfirmButtonClick);
    Connect(cancleButton, Event_OnCancleButtonClick);
    Connect(closeButton, Event_OnCloseButtonClick);
}

void VeliskMessageBoxConfirm::CloseMessageBox()
{
    VeliskMessageBoxBase::CloseMessageBox();
    Event_OnConfirmButtonClick = Event_OnCancleButtonClick = Event_OnCloseButtonClick = nullptr;
}

void VeliskMessageBoxConfirm::ShowUI(std::string title, std::string content, std::string confirm, std::string cancel,
                                     Action confirmAction, Action cancelAction, Action closeAction)
{
    titleText->SetText(std::move(title));
    contentText->SetText(std::move(content));
    confirmButtonText->SetText(std::move(confirm));
    cancleButtonText->SetText(std::move(cancel));
    Event_OnConfirmButtonClick = std::move(confirmAction);
    Event_OnCancleButtonClick = std::move(cancelAction);
    Event_OnCloseButtonClick = std::move(closeAction);
}

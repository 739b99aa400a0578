#include "game/ui/dialogs/VeliskMessageBoxConfirm.h"

FIELDS(VeliskMessageBoxConfirm, VeliskMessageBoxBase, confirmButtonText, cancleButton, cancleButtonText, closeButton)

void VeliskMessageBoxConfirm::InitializeMessageBox()
{
    Connect(confirmButton, confirmed);
    Connect(cancleButton, cancelled);
    Connect(closeButton, closed);
}

void VeliskMessageBoxConfirm::CloseMessageBox()
{
    VeliskMessageBoxBase::CloseMessageBox();
    confirmed = cancelled = closed = nullptr;
}

void VeliskMessageBoxConfirm::ShowUI(std::string title, std::string content, std::string confirm, std::string cancel,
                                     Action confirmAction, Action cancelAction, Action closeAction)
{
    titleText->SetText(std::move(title));
    contentText->SetText(std::move(content));
    confirmButtonText->SetText(std::move(confirm));
    cancleButtonText->SetText(std::move(cancel));
    confirmed = std::move(confirmAction);
    cancelled = std::move(cancelAction);
    closed = std::move(closeAction);
}

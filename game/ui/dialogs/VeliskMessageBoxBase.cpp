#include "game/ui/dialogs/VeliskMessageBoxBase.h"

COMPONENT(VeliskMessageBoxBase)

void VeliskMessageBoxBase::Created()
{
    maskImage->catches = isModal;
    InitializeMessageBox();
}

void VeliskMessageBoxBase::CloseMessageBox()
{
    node->SetActive(false);
    Event_CloseMessageBox.Raise();
}

void VeliskMessageBoxBase::Connect(Button* button, Action& action)
{
    button->click.Add(this, [this, &action] {
        if (auto call = action) call();
        CloseMessageBox();
    });
}

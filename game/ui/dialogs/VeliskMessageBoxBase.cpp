#include "game/ui/dialogs/VeliskMessageBoxBase.h"

#include "engine/scene/Fields.h"

FIELDS(VeliskMessageBoxBase, engine::Component, isModal, maskImage, titleText, contentText, confirmButton)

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

void VeliskMessageBoxBase::Connect(engine::Button* button, Action& action)
{
    button->click.Add(this, [this, &action] {
        if (auto call = action) call();
        CloseMessageBox();
    });
}

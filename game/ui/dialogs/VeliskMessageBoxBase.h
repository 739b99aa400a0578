#pragma once
#include <functional>

#include "engine/Names.h"

// A message box that is a part of a panel. The panel fills the box and then switches it on. Every button closes it.
class VeliskMessageBoxBase : public Component {
public:
    void Created() override;

    virtual void InitializeMessageBox() {}
    virtual void CloseMessageBox();

    Event<> Event_CloseMessageBox;

protected:
    using Action = std::function<void()>;
    void Connect(Button* button, Action& action);  // the action runs before the box closes

    bool FIELD(isModal) = true;  // nothing behind the box can be touched
    Image* FIELD(maskImage);
    Label* FIELD(titleText);
    Label* FIELD(contentText);
    Button* FIELD(confirmButton);
};

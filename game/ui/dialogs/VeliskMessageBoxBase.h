#pragma once
#include <functional>

#include "engine/Names.h"

// A message that is a part of a panel, which switches it on after filling it. Whatever the player presses closes it.
class VeliskMessageBoxBase : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    virtual void InitializeMessageBox() {}
    virtual void CloseMessageBox();

    Event<> Event_CloseMessageBox;

protected:
    using Action = std::function<void()>;
    void Connect(Button* button, Action& action);  // which runs before the box closes

    bool isModal = true;  // nothing behind it can be touched
    Image* maskImage = nullptr;
    Label* titleText = nullptr;
    Label* contentText = nullptr;
    Button* confirmButton = nullptr;
};

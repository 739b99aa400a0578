#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

// A message that is a part of a panel, which switches it on after filling it. Whatever the player presses closes it.
class VeliskMessageBoxBase : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;

    virtual void InitializeMessageBox() {}
    virtual void CloseMessageBox();

    engine::Event<> Event_CloseMessageBox;

protected:
    using Action = std::function<void()>;
    void Connect(engine::Button* button, Action& action);  // which runs before the box closes

    bool isModal = true;  // nothing behind it can be touched
    engine::Image* maskImage = nullptr;
    engine::Label* titleText = nullptr;
    engine::Label* contentText = nullptr;
    engine::Button* confirmButton = nullptr;
};

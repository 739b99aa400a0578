#pragma once
#include "engine/core/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

namespace engine {

// A node that can be clicked. Its picture is the child "ButtonAnimation"; pressed, the whole gives way a little.
class Button : public Component, public PointerHandler {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Disabled() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    Event<> click;
    std::string action;  // a method of a component around it, called with each click

    // Off, it stops clicks and does nothing with them.
    bool interactable = true;

    // Seconds after a click in which it takes no other: where each click has its price, a double tap pays once.
    float rest = 0;

    // Whatever a click on it does, done by code.
    void Click();

    void Rest();  // as after a click, for the next one means something else

    // Names each button that is clicked.
    static Event<Button&>& Event_Clicked();

private:
    void Press();
    void Release(bool atOnce);

    Tween motion;
    Vec3 restingScale;
    bool pressed = false;
    double restsUntil = 0;  // in real time
};

}  // namespace engine

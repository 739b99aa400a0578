#pragma once
#include "engine/core/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Pointer.h"

namespace engine {

// A node that can be clicked. Its picture is the child "ButtonAnimation". The button shrinks a little while it is
// pressed.
class Button : public Component, public PointerHandler {
public:
    void Created() override;
    void Disabled() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    Event<> click;
    // Called with each click: a method that ACTIONS lists, of a component at this node or above.
    std::string FIELD(action);

    // When off, the button ignores clicks, and they do not reach what lies behind it either.
    bool FIELD(interactable) = true;

    bool FIELD(escape) = false;  // the Escape key presses the button, whatever its name
    bool FIELD(enter) = false;   // the Enter key presses the button, also in a text field of the same canvas

    // Seconds after a click in which further clicks are ignored. Where each click costs something, a double tap pays
    // only once.
    float FIELD(rest) = 0;

    // The clip that a click plays instead of the usual one.
    std::string FIELD(sound);

    // Does what a click by the player does, also when the button is not interactable, but not while it rests.
    void Click();

    // Whether a tap on the middle of the button would click it now: nothing covers it, and it takes clicks.
    bool IsWithinReach() const;

    // Ignores clicks for `rest` or the given seconds; for when a click starts to have another effect.
    void Rest() { Rest(rest); }
    void Rest(float seconds);

    // Raised at each click on any button, before the click has its effect.
    static inline GameEvent<Button&> Event_Clicked;

private:
    void Press();
    void Release();
    Tween Resize(float to, float seconds);
    void SetSize(float to);

    Tween motion;
    Vec3 unpressedScale;
    float size = 1;         // as a part of unpressedScale; smaller while the button is pressed
    double restsUntil = 0;  // in real time
    // When the last press began, if the button was off or rested then, else -1. A slow hand may end such a press only
    // after the rest, but meant what the button did before.
    double ignoredPress = -1;
};

}  // namespace engine

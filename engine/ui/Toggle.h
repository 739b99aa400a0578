#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Pointer.h"

namespace engine {

class ToggleGroup;

// A switch that is on or off. The child "On" is visible while it is on, the child "Off" while it is not.
class Toggle : public Component, public PointerHandler {
public:
    void Created() override;
    void Enabled() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    bool IsChosen() const { return chosen; }
    void Choose(bool on = true);

    Event<bool> changed;  // raised when the toggle is really switched, by the player or by code
    bool FIELD(interactable) = true;

private:
    friend class ToggleGroup;
    void Show();

    bool FIELD(chosen) = false;
};

// Among the toggles below this node at most one is on: choosing one switches off the one before. Without `allowNone`, a
// click on the chosen toggle does not switch it off.
class ToggleGroup : public Component {
public:
    bool FIELD(allowNone) = false;
    Toggle* Chosen() const;
};

}  // namespace engine

#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

namespace engine {

class Image;

// A bar that shows a value from 0 to 1 and, when `interactable`, lets a finger set it.
class Slider : public Component, public PointerHandler {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    float Value() const { return value; }
    void SetValue(float value);

    Event<float> changed;  // after each real change, by hand or by code
    bool interactable = false;
    Color fillColor = Color::Hex(0x8CE84E);

    Image* fill = nullptr;  // made when the template has none

private:
    void Show();

    float value = 0;
};

}  // namespace engine

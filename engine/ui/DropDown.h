#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Pointer.h"

namespace engine {

// A field that shows the chosen one of several options. A click opens the list of all options below the field.
class DropDown : public Component, public PointerHandler {
public:
    void Created() override;
    void Disabled() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    void SetOptions(std::vector<std::string> options);
    const std::vector<std::string>& Options() const { return options; }
    int32_t Value() const { return value; }
    void SetValue(int32_t index);

    Event<int32_t> changed;  // raised when another option is chosen, by the player or by code

    void Open();
    void Close();
    bool IsOpen() const { return bool(list); }

protected:
    // Called when the list has been created. Puts the list on a canvas of its own in front of all panels; derived
    // classes may choose another place.
    virtual void OnListCreated(Node& list);

private:
    void Show();

    std::vector<std::string> options;
    int32_t FIELD(value) = 0;
    Ref<Node> list;
};

}  // namespace engine

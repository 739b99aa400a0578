#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

namespace engine {

// A choice from a list that folds out below the field while one chooses.
class DropDown : public Component, public PointerHandler {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Disabled() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    void SetOptions(std::vector<std::string> options);
    const std::vector<std::string>& Options() const { return options; }
    int32_t Value() const { return value; }
    void SetValue(int32_t index);

    Event<int32_t> changed;  // after each real change, by hand or by code

    void Open();
    void Close();
    bool IsOpen() const { return bool(list); }

protected:
    // The list has just been made, on a canvas of its own; a class may place it between others.
    virtual void OnListCreated(Node& list);

private:
    void Show();

    std::vector<std::string> options;
    int32_t value = 0;
    Ref<Node> list;
};

}  // namespace engine

#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"
#include "engine/motion/Moving.h"
#include "engine/scene/Component.h"

namespace engine {

// Keeps the time of what a node goes through, and calls the actions that belong to its moments. The template lists the
// states with their seconds, what chooses them, and the actions:
//     states=idle:0,play:0.8!shoot@0.2,wait:2?busy!CustomEvent=left@0.5!CustomEvent=right@1.5
// A state without a length stays; any other leads back to the first. "wait" also starts with the trigger "busy", and
// goes on for as long as a bool of that name is on. Every state hears its own name as well.
class Animator : public Component, Moving {
public:
    Animator() : Moving(Kind::Animator) {}
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override { Enter(); }
    void Disabled() override { Leave(); }
    void Advance(double seconds) override;

    std::string states;

    void Play(std::string_view state);  // from its beginning
    void SetTrigger(std::string_view name);
    void SetBool(std::string_view name, bool on);
    bool Bool(std::string_view name) const { return bools.Get(std::string(name)); }

    const std::string& State() const;
    Event<const std::string&> entered;

private:
    struct Moment {
        double time;
        std::string action, text;
    };
    struct One {
        std::string name, chooser;
        double length = 0;
        std::vector<Moment> moments;
    };
    void Read(std::string_view state);
    const One* ChosenBy(std::string_view name) const;
    void Go(const One& state);

    std::vector<One> all;
    const One* now = nullptr;
    double time = 0;
    size_t next = 0;    // of the state's moments
    uint32_t turn = 0;  // another number with every state that is entered
    Dict<std::string, bool> bools;
};

}  // namespace engine

#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"
#include "engine/motion/Moving.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"

namespace engine {

// A state machine with timed states, which calls actions at set times. The template lists the states, each with its
// length in seconds, its trigger after "?" and its actions after "!":
//     states=idle:0,play:0.8!shoot@0.2,wait:2?busy!CustomEvent=left@0.5!CustomEvent=right@1.5
// A state of length 0 lasts until another one is started; all others lead back to the first state. The trigger "busy"
// starts the state "wait" here, and "wait" repeats as long as the bool "busy" is on. The name of a state works like a
// trigger too.
class Animator : public Component, Moving {
public:
    Animator() : Moving(Kind::Animator) {}
    void Created() override;
    void Enabled() override { Enter(); }
    void Disabled() override { Leave(); }
    void Advance(double seconds) override;

    std::string FIELD(states);

    void Play(std::string_view state);  // starts the state from its beginning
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
        std::string name, trigger;  // trigger: the trigger or bool that starts the state
        double length = 0;
        std::vector<Moment> moments;
    };
    void Read(std::string_view state);
    const One* StartedBy(std::string_view name) const;
    void Go(const One& state);

    std::vector<One> all;
    const One* current = nullptr;
    double time = 0;
    size_t next = 0;           // index in `moments` of the next action
    uint32_t entryNumber = 0;  // changes with every state that is entered
    Dict<std::string, bool> bools;
};

}  // namespace engine

#pragma once
#include "engine/Names.h"

// Raises an event when the animator on its node reaches a marked moment. A template marks the moment by its time:
//     states=idle:0,open:1!CustomEvent=ChangeLeftLayer@0.4
class AnimEventTrigger : public Component {
public:
    void CustomEvent(const std::string& eventName) { OnCustomEventTrigger.Raise(eventName); }

    Event<const std::string&> OnCustomEventTrigger;
};

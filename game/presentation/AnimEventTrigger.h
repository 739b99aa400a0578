#pragma once
#include "engine/Names.h"

// Tells whoever listens what an animator on its node has come to. In a template:
//     states=idle:0,open:1!CustomEvent=ChangeLeftLayer@0.4
class AnimEventTrigger : public Component {
public:
    void Bind(Binder& binder) override;
    void CustomEvent(const std::string& eventName) { OnCustomEventTrigger.Raise(eventName); }

    Event<const std::string&> OnCustomEventTrigger;
};

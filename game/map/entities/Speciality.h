#pragma once
#include "engine/scene/Component.h"

// The base of components that give a kind of map object a behaviour of its own: loot balls, exchange stalls, talking
// eggs. The object's template names the component, which stands in the folder of its feature; the map only calls what
// is declared here.
class Speciality : public engine::Component {
public:
    virtual void Tapped() = 0;
    virtual void Restored() {}  // the object has been set up from its saved record
    virtual void Woken() {}     // the object's land has been cured
};

#pragma once
#include "engine/scene/Component.h"

// What makes a map object more than its row says: a ball, a stall, an egg that talks. Its template names the class, in
// the room to which it belongs, and the map need not know which one it is.
class Speciality : public engine::Component {
public:
    virtual void Tapped() = 0;
    virtual void Restored() {}  // the object knows again what was saved of it
    virtual void Woken() {}     // its land lives
};

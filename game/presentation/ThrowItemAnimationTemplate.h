#pragma once
#include "engine/Names.h"

class MapObject;

// A festival ticket that jumps out of a map object, lands beside it and then flies to the bar of experience or, on the
// festival's map, to the bar of the festival's points.
class ThrowItemAnimationTemplate : public Component {
public:
    static void ThrowTicketFrom(const MapObject& from);
    static void RecycleAll();  // removes all tickets that are on their way

    SpriteView* FIELD(icon);

private:
    void FlyToCounter();
};

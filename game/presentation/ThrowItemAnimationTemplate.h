#pragma once
#include "engine/Names.h"

class MapObject;

// A festival ticket that jumps out of a thing on the map, lands beside it and then flies to its counter.
class ThrowItemAnimationTemplate : public Component {
public:
    static void Throw(const MapObject& from);
    static void RecycleAll();  // none arrives

    void Bind(Binder& binder) override;
    SpriteView* icon = nullptr;

private:
    void FlyToCounter();
};

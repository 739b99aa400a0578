#pragma once
#include "engine/Names.h"

class MapObject;

// The bar over an object with a limited lifetime, and the time that is left. The bar stays empty while that is more
// than the shortest life of this kind of object. Hidden until the lifetime begins, which it does only on cured land.
class SurvivalSlider : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

private:
    VeliskSlider* progress = nullptr;
    Label* remainTimeText = nullptr;
};

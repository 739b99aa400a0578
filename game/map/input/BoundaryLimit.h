#pragma once
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class HitBox;
}

// The bands along the screen's edges in which a dragged thing makes the map scroll. They lie before the camera of the
// panels, and there are none where nothing is carried that far.
class BoundaryLimit : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Started() override;
    void Update() override;

    std::vector<float> MainSence, LevelSence;  // how wide they are in canvas units: top, bottom, left, right
    engine::HitBox *top = nullptr, *bottom = nullptr, *left = nullptr, *right = nullptr;

private:
    void ChangeBoundary();

    engine::Vec2 screen;  // for which they are laid out
};

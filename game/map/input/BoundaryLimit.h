#pragma once
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class HitBox;
}

// The bands along the screen's edges in which a dragged object makes the map scroll. They are hit boxes in front of the
// panels' camera. Only the island, chapters and festivals have them.
class BoundaryLimit : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Started() override;
    void Update() override;

    // The widths of the bands in canvas units: top, bottom, left, right. MainSence is for the island, LevelSence for
    // chapters and festivals.
    std::vector<float> MainSence, LevelSence;
    engine::HitBox *top = nullptr, *bottom = nullptr, *left = nullptr, *right = nullptr;

private:
    void ChangeBoundary();

    engine::Vec2 screen;  // the screen's size in pixels when the bands were last placed
};

#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"

namespace engine {

// Lets a node circle around another one: a bird over the sea, a spark around a button.
class CircularMotion : public Component {
public:
    void Started() override;
    void Update() override;
    void UpdatePosition(float angle);

    Node* FIELD(target);
    Node* FIELD(center);
    float FIELD(radius) = 30;
    bool FIELD(localOrWorld) = true;  // true: the circle turns and stretches with the centre; false: it does not
    float FIELD(speed) = 300;         // degrees a second, counter-clockwise
    float FIELD(angle) = 0;
};

}  // namespace engine

#pragma once
#include "engine/scene/Component.h"

namespace engine {

class Node;

// Lets a node circle around another one: a bird over the sea, a spark around a button.
class CircularMotion : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;
    void Update() override;
    void UpdatePosition(float angle);

    Node* target = nullptr;
    Node* center = nullptr;
    float radius = 30;
    bool localOrWorld = true;  // true: the circle turns and stretches with the centre; false: it does not
    float speed = 300;         // degrees a second, counter-clockwise
    float angle = 0;
};

}  // namespace engine

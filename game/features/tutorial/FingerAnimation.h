#pragma once
#include <vector>

#include "engine/Names.h"

// A hand that shows again and again where to drag something, and leaves a trail of dots behind it.
class FingerAnimation : public Component {
public:
    void Enabled() override;

    Vec2 from, to;  // on the canvas
    float moveTime = 0.7f;

    Node* FIELD(finger);
    std::vector<Node*> FIELD(guideDots);  // between `from` and `to`

private:
    Routine Show();
    void Hide();
    void ShowTrail();
};

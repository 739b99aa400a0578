#pragma once
#include "engine/Names.h"

// Darkens the screen except for a hole, on which a golden frame closes in. The hole is a rectangle around several
// things, or a circle around a single one. Touches outside the hole do nothing.
class TutorialHighlightTip : public Component {
public:
    enum Shape { Rectangle, Circle };  // the numbers that layouts use

    void Bind(Binder& binder) override;
    void RefreshMask(Vec2 size, Shape shape);

    Image *dimLeft = nullptr, *dimRight = nullptr;  // the dark parts above and below never change their size
    Image* hole = nullptr;                          // active while the tutorial takes the touches in the hole
    Node* corners = nullptr;                        // the dark corners around a circle
    std::vector<Node*> frames;                      // one for each shape
};

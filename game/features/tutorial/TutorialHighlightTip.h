#pragma once
#include "engine/Names.h"

// Darkens the screen but for a hole, on which a golden frame closes in: a rectangle for several things or a row, a
// circle for a single thing. Touches beside it do nothing.
class TutorialHighlightTip : public Component {
public:
    enum Shape { Rectangle, Circle };  // as layouts count them

    void Bind(Binder& binder) override;
    void RefreshMask(Vec2 size, Shape shape);

    Image *dimLeft = nullptr, *dimRight = nullptr;  // those above and below are as wide as anything
    Image* hole = nullptr;                          // on while touches in the hole are for the tutorial
    Node* corners = nullptr;                        // what stays dark around a circle
    std::vector<Node*> frames;                      // one for each shape
};

#pragma once
#include "engine/Names.h"
#include "engine/ui/Graphic.h"

// Catches touches around the rectangle of the node above this one. What the player drags out of it can be dropped
// there.
class TutorialSurround : public engine::Catcher {
public:
    void Bind(Binder& binder) override;
    bool Covers(Vec2 place) const override;
};

// Darkens the screen from its edges inwards, until only a hole in a golden frame is left. The hole is a rectangle
// around several things, or a circle around a single one. Touches outside the hole do nothing from the beginning.
class TutorialHighlightTip : public Component {
public:
    enum Shape { Rectangle, Circle };  // the values of TransFormMessage::index for a hole

    void Bind(Binder& binder) override;
    void RefreshMask(Vec2 size, Shape shape);

    Node* dark = nullptr;                           // holds all that is drawn, and closes onto the hole
    Image *dimLeft = nullptr, *dimRight = nullptr;  // the dark areas beside the hole, as tall as the hole
    Image* hole = nullptr;                          // if active, touches in the hole do not reach the game
    Node* corners = nullptr;                        // the dark corners around a circle
    std::vector<Node*> frames;                      // one for each shape
};

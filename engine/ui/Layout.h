#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/ui/ScrollDirection.h"

namespace engine {

// A component that knows how large it would like to be: a text, a picture, a layout.
class Sized {
public:
    virtual ~Sized() = default;
    virtual Vec2 PreferredSize() const = 0;
};

// Arranges the visible children of a node in a row, a column or a grid. It can also make the node as large as its
// children need.
class Layout : public Component, public Sized {
public:
    void Enabled() override;
    void Disabled() override;
    Vec2 PreferredSize() const override;

    ScrollDirection FIELD(direction) = ScrollDirection::TopToBottom;
    Vec2 FIELD(spacing);
    int32_t FIELD(grid) = 1;  // the number of children in each line of a grid; 1 for a single row or column
    float FIELD(paddingLeft) = 0, FIELD(paddingRight) = 0, FIELD(paddingTop) = 0, FIELD(paddingBottom) = 0;
    Vec2 FIELD(align) = {0.5f, 0.5f};  // where the children stand in a larger node: 0 left or bottom, 1 right or top
    bool FIELD(fitWidth) = false, FIELD(fitHeight) = false;  // the node takes the size of its content

    void Arrange();

    // Arranges all active layouts, those further down the tree first. The game loop calls this in every frame.
    static void ArrangeAll();

private:
    void FitLabels() const;
    struct Cells;
    Cells Measure() const;
};

// Arranges all layouts at a node and below it at once, for callers that need the sizes before the frame ends.
void LayoutNow(Node* node);

}  // namespace engine

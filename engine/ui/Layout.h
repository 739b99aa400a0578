#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/ScrollDirection.h"

namespace engine {

// A component that knows how large it would like to be: a text, a picture, a layout.
class Sized {
public:
    virtual ~Sized() = default;
    virtual Vec2 PreferredSize() const = 0;
};

// Puts the visible children of a node side by side: in a row, a column, or with `grid` in lines of so many. It can make
// the node as large as they are.
class Layout : public Component, public Sized {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Disabled() override;
    Vec2 PreferredSize() const override;

    ScrollDirection direction = ScrollDirection::TopToBottom;
    Vec2 spacing;
    int32_t grid = 1;  // how many stand side by side before the next line begins
    float paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0;
    Vec2 align{0.5f, 0.5f};                    // where the whole stands in the node: 0 left or bottom, 1 right or top
    bool fitWidth = false, fitHeight = false;  // the node takes the size of its content

    void Arrange();

    // Once a frame for all that are active, those further down the tree first.
    static void ArrangeAll();

private:
    void FitLabels() const;
    struct Cells;
    Cells Measure() const;
};

// Keeps a node's width and height in proportion, as large as its parent allows.
class AspectFit : public Component {
public:
    void Bind(Binder& binder) override;
    void LateUpdate() override;

    float aspect = 1;    // width by height
    bool cover = false;  // fills the parent and stands over its edge, instead of fitting into it
};

// Everything below a node at once, for whoever needs the sizes now.
void LayoutNow(Node* node);

}  // namespace engine

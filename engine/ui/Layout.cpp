#include "engine/ui/Layout.h"

#include "engine/core/Game.h"
#include "engine/scene/Area.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Label.h"

namespace engine {

// Keeps the proportion of a node's width and height, and makes the node as large as its parent allows.
class AspectFit : public Component {
public:
    // Fits at once, because panels may open after this frame's LateUpdate.
    void Enabled() override { LateUpdate(); }
    void LateUpdate() override;

    float FIELD(aspect) = 1;    // width divided by height
    bool FIELD(cover) = false;  // covers the whole parent and reaches over its edges, instead of fitting into it
};
COMPONENT(AspectFit)

void AspectFit::LateUpdate()
{
    const Node* parent = node->Parent();
    if (!parent->area || aspect <= 0) return;
    Vec2 room = parent->area->Size();
    const Vec2 fullWidth{room.x, room.x / aspect}, fullHeight{room.y * aspect, room.y};
    const bool fullWidthFits = fullWidth.y <= room.y;
    const Vec2 size = fullWidthFits != cover ? fullWidth : fullHeight;
    if (node->area->Size() != size) node->area->SetSize(size);
}

COMPONENT(Layout)

namespace {

struct State {
    std::vector<Layout*> active;  // those further down the tree first
    uint32_t sortedAt = 0;        // the Scene::TreeVersion() of that order; 0 if `active` must be sorted again
};
PerGame<State> S;

int Depth(const Node* node)
{
    int depth = 0;
    for (; node; node = node->Parent()) depth++;
    return depth;
}

bool IsAcross(ScrollDirection direction) { return direction <= ScrollDirection::RightToLeft; }

}  // namespace

void Layout::Enabled()
{
    S().active.push_back(this);
    S().sortedAt = 0;
}

void Layout::Disabled() { std::erase(S().active, this); }

// The visible children with their places, and the size of the box around them all.
struct Layout::Cells {
    std::vector<Node*> children;
    std::vector<Vec2> places;  // each child's lower left corner, counted from that of the box
    Vec2 size;
};

Layout::Cells Layout::Measure() const
{
    Cells cells;
    for (Node* child : node->Children()) {
        if (child->IsActive() && child->area) cells.children.push_back(child);
    }
    // A row or column has a single line. A grid begins a new line after `grid` children; each line is as high as its
    // highest child.
    bool across = IsAcross(direction);
    size_t perLine = grid > 1 ? size_t(grid) : cells.children.size();
    bool sideBySide = grid > 1 || across;  // the children of a line; else one stands below the other
    float lineStart = 0;
    for (size_t first = 0; first < cells.children.size(); first += perLine) {
        size_t last = std::min(first + perLine, cells.children.size());
        float thickness = 0, at = 0;
        for (size_t i = first; i < last; i++) {
            Vec2 size = cells.children[i]->area->Size();
            thickness = std::max(thickness, sideBySide ? size.y : size.x);
        }
        for (size_t i = first; i < last; i++) {
            Vec2 size = cells.children[i]->area->Size();
            float inset = (thickness - (sideBySide ? size.y : size.x)) / 2;
            cells.places.push_back(sideBySide ? Vec2{at, lineStart + inset} : Vec2{lineStart + inset, at});
            at += sideBySide ? size.x + spacing.x : size.y + spacing.y;
        }
        float length = at - (sideBySide ? spacing.x : spacing.y);
        lineStart += thickness + (sideBySide ? spacing.y : spacing.x);
        float end = lineStart - (sideBySide ? spacing.y : spacing.x);
        cells.size = sideBySide ? Vec2{std::max(cells.size.x, length), end} : Vec2{end, std::max(cells.size.y, length)};
    }
    // So far the places go to the right and up. For other directions they are mirrored.
    bool leftwards = direction == ScrollDirection::RightToLeft;
    // The lines of a grid follow each other from top to bottom, unless its direction is up.
    bool downwards = direction == ScrollDirection::TopToBottom || (grid > 1 && across);
    for (size_t i = 0; i < cells.places.size(); i++) {
        Vec2 size = cells.children[i]->area->Size();
        Vec2& place = cells.places[i];
        if (leftwards) place.x = cells.size.x - place.x - size.x;
        if (downwards) place.y = cells.size.y - place.y - size.y;
    }
    return cells;
}

Vec2 Layout::PreferredSize() const
{
    return Measure().size + Vec2{paddingLeft + paddingRight, paddingTop + paddingBottom};
}

// Makes the labels with `fit` as wide as their texts, as far as there is room beside the other children. Where there is
// less room, the texts shrink.
void Layout::FitLabels() const
{
    std::vector<Label*> labels;
    // Each child takes away a spacing, but there is none behind the last one.
    float room = node->area->Size().x - paddingLeft - paddingRight + spacing.x;
    for (Node* child : node->Children()) {
        if (!child->IsActive() || !child->area) continue;
        auto* label = child->Get<Label>();
        if (label && label->fit) {
            labels.push_back(label);
            room -= spacing.x;
        } else {
            room -= child->area->Size().x + spacing.x;
        }
    }
    for (Label* label : labels) {
        Area& area = *label->node->area;
        float width = fitWidth ? label->PreferredSize().x : std::min(label->PreferredSize().x, room);
        if (area.Size().x != width) area.SetSize({width, area.Size().y});
        room -= width;
    }
}

void Layout::Arrange()
{
    FitLabels();
    Cells cells = Measure();
    Area& area = *node->area;
    Vec2 padding{paddingLeft + paddingRight, paddingTop + paddingBottom};
    Vec2 size = area.Size(), wanted = cells.size + padding;
    if (fitWidth) size.x = wanted.x;
    if (fitHeight) size.y = wanted.y;
    if (size != area.Size()) area.SetSize(size);

    Vec2 start = area.Local().Min() + Vec2{paddingLeft, paddingBottom} + (size - wanted) * align;
    for (size_t i = 0; i < cells.children.size(); i++) {
        Node* child = cells.children[i];
        Vec2 place = start + cells.places[i] + child->area->Pivot() * child->area->Size();
        if (child->Position().XY() != place) child->SetPosition(Vec3(place, child->Position().z));
    }
}

void Layout::ArrangeAll()
{
    State& s = S();
    if (s.sortedAt != Scene::TreeVersion()) {
        s.sortedAt = Scene::TreeVersion();
        std::vector<std::pair<int, Layout*>> byDepth;
        for (Layout* one : s.active) byDepth.emplace_back(-Depth(one->node), one);
        std::stable_sort(byDepth.begin(), byDepth.end(), [](auto& a, auto& b) { return a.first < b.first; });
        for (size_t i = 0; i < byDepth.size(); i++) s.active[i] = byDepth[i].second;
    }
    for (Layout* one : s.active) one->Arrange();
}

void LayoutNow(Node* node)
{
    std::vector<Node*> children = node->Children();
    for (Node* child : children) {
        if (child->IsActive()) LayoutNow(child);
    }
    if (auto* layout = node->Get<Layout>()) layout->Arrange();
}

}  // namespace engine

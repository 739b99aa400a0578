#include "engine/scene/DrawOrder.h"

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SpriteView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Mask.h"

namespace engine {
namespace {

// How the canvases, masks and groups at a node and above it affect the drawings below. The first container in the
// list is for drawings that lie below no canvas, mask or group.
struct Container {
    int above = 0;                   // index in State::containers of the nearest container above this one
    const Canvas* canvas = nullptr;  // the nearest canvas
    const Canvas* sheet = nullptr;   // the canvas with which the drawings below are drawn
    const Group* group = nullptr;    // group and mask are those of the node itself, not of the nodes above
    const Mask* mask = nullptr;

    // Worked out anew each time a camera draws.
    const Camera* only = nullptr;  // the only camera that draws here; null where the nodes' layers decide
    float alpha = 1;
    std::optional<Rect> clip;
};

// With equal sorting layer, order and depth, entries are drawn in the order of their kinds.
enum class Kind : uint32_t {
    InScene,
    Canvas,
    SortsItself,  // below a canvas, but with an order or a sorting layer of its own
};

// One drawing in the list, with its sort keys.
struct Entry {
    int64_t layer = 0;  // sorting layer and order in one number
    float depth;        // larger is further back
    Kind kind;
    uint64_t tieBreaker;  // the serial number of a canvas; for all other drawings their place in the tree
    Drawing* drawing;
    const Node* node;
    uint32_t slot;                  // the node's slot
    uint32_t nodeLayer;             // the bit of the node's layer
    uint32_t version;               // the node's PlaceVersion when the entry was last sorted
    int container;                  // index in State::containers
    uint32_t first = 0, count = 0;  // for a canvas: the range of its drawings in State::contents
    Rect reach{};

    bool operator<(const Entry& o) const
    {
        if (layer != o.layer) return layer < o.layer;
        if (depth != o.depth) return depth > o.depth;
        if (kind != o.kind) return kind < o.kind;
        return tieBreaker < o.tieBreaker;
    }
};

// A drawing that is drawn together with its canvas.
struct Content {
    Drawing* drawing;
    int container;
    uint64_t treeOrder;
    // The canvas's index in State::entries, SIZE_MAX if it is not there. Used only within BuildAnew.
    size_t canvasEntry = SIZE_MAX;
};

struct State {
    std::vector<Drawing*> drawings;
    std::vector<Entry> entries;
    std::vector<Entry> moved, merged;  // used only within SortMoved
    std::vector<Content> contents;
    std::vector<Container> containers;

    // Both indexed by Node::slot.
    std::vector<uint8_t> containerCounts;  // how many canvases, masks and groups the node has
    struct TreePlace {
        uint32_t number;  // counts the nodes in the order of the tree
        int container;
    };
    std::vector<TreePlace> treePlaces;

    uint32_t treeVersion = 0;
    bool stale = true;
};
PerGame<State> S;

template <class T>
const T* ActiveOn(const Node& node)
{
    for (const auto& component : node.Components()) {
        auto* found = dynamic_cast<const T*>(component.get());
        if (found && found->IsActive()) return found;
    }
    return nullptr;
}

int AddContainer(State& s, const Node& node, int above)
{
    Container container{above, s.containers[size_t(above)].canvas, s.containers[size_t(above)].sheet};
    if (const auto* canvas = ActiveOn<Canvas>(node)) {
        if (!container.canvas || canvas->SortsItself()) container.sheet = canvas;
        container.canvas = canvas;
    }
    container.group = ActiveOn<Group>(node);
    container.mask = ActiveOn<Mask>(node);
    s.containers.push_back(container);
    return int(s.containers.size()) - 1;
}

// Numbers the nodes in the order of the tree and stores the container of each one.
void NumberNodes(State& s, const Node& node, int container, uint32_t& number)
{
    if (!node.IsActive()) return;
    if (node.slot >= s.treePlaces.size()) s.treePlaces.resize(node.slot * 3 / 2 + 64);
    if (node.slot < s.containerCounts.size() && s.containerCounts[node.slot] > 0)
        container = AddContainer(s, node, container);
    s.treePlaces[node.slot] = {number++, container};
    for (const Node* child : node.Children()) NumberNodes(s, *child, container, number);
}

// A drawing's place in the tree, as a sort key. Of the drawings on one node, the one added first is further back.
uint64_t TreeOrder(const State& s, const Drawing& drawing)
{
    uint64_t index = 0;
    for (const auto& component : drawing.node->Components()) {
        if (component.get() == &drawing) break;
        index++;
    }
    return uint64_t(s.treePlaces[drawing.node->slot].number) << 16 | index;
}

int64_t LayerKey(const State& s, const Entry& entry)
{
    int sorting = entry.drawing->SortingLayer();
    // A drawing that was given an order but no sorting layer stays in the layer of its canvas.
    for (int at = entry.container; sorting == 0 && at > 0; at = s.containers[size_t(at)].above) {
        if (const Canvas* canvas = s.containers[size_t(at)].canvas) sorting = canvas->SortingLayer();
    }
    return (int64_t(sorting) << 32) + entry.drawing->Order();
}

void BuildAnew(State& s)
{
    s.containers.assign(1, {});
    s.entries.clear();
    s.contents.clear();
    uint32_t number = 0;
    NumberNodes(s, *Scene::Root(), 0, number);

    for (Drawing* drawing : s.drawings) {
        const Node* node = drawing->node;
        int container = s.treePlaces[node->slot].container;
        const Container& over = s.containers[size_t(container)];
        const Canvas* canvas = over.canvas == drawing ? over.canvas : nullptr;  // the drawing itself, if it is a canvas
        const Canvas* sheet = canvas ? s.containers[size_t(over.above)].sheet : over.sheet;
        uint64_t treeOrder = TreeOrder(s, *drawing);
        if (sheet && !drawing->SortsItself()) {
            if (!canvas) s.contents.push_back({drawing, container, treeOrder});  // a canvas draws nothing itself
            continue;
        }
        const Kind kind = canvas ? Kind::Canvas : sheet ? Kind::SortsItself : Kind::InScene;
        Entry entry{.depth = node->WorldPosition().z,
                    .kind = kind,
                    .tieBreaker = canvas ? canvas->SerialNumber() : treeOrder,
                    .drawing = drawing,
                    .node = node,
                    .slot = node->slot,
                    .nodeLayer = LayerBit(node->Layer()),
                    .version = node->PlaceVersion(),
                    .container = container,
                    .reach = drawing->Reach()};
        entry.layer = LayerKey(s, entry);
        s.entries.push_back(entry);
    }
    std::sort(s.entries.begin(), s.entries.end());

    // Sorts `contents` so that the drawings of each canvas are one range, in the order of the tree.
    std::unordered_map<const Drawing*, size_t> canvasEntries;
    for (size_t i = 0; i < s.entries.size(); i++) {
        if (s.entries[i].kind == Kind::Canvas) canvasEntries[s.entries[i].drawing] = i;
    }
    for (Content& content : s.contents) {
        auto found = canvasEntries.find(s.containers[size_t(content.container)].sheet);
        if (found != canvasEntries.end()) content.canvasEntry = found->second;
    }
    std::sort(s.contents.begin(), s.contents.end(), [](const Content& a, const Content& b) {
        return a.canvasEntry != b.canvasEntry ? a.canvasEntry < b.canvasEntry : a.treeOrder < b.treeOrder;
    });
    for (size_t i = 0; i < s.contents.size(); i++) {
        if (s.contents[i].canvasEntry == SIZE_MAX) continue;
        Entry& canvas = s.entries[s.contents[i].canvasEntry];
        if (canvas.count++ == 0) canvas.first = uint32_t(i);
    }
}

// Takes out the entries whose depth has changed, and sorts them in again.
void SortMoved(State& s)
{
    s.moved.clear();
    for (Entry& entry : s.entries) {
        uint32_t version = Node::PlaceVersion(entry.slot);
        if (entry.version == version) continue;
        entry.version = version;
        entry.reach = entry.drawing->Reach();
        float depth = entry.node->WorldPosition().z;
        if (entry.depth == depth) continue;
        entry.depth = depth;
        s.moved.push_back(entry);
        entry.drawing = nullptr;
    }
    if (s.moved.empty()) return;
    std::sort(s.moved.begin(), s.moved.end());
    s.merged.clear();
    auto next = s.moved.begin();
    for (const Entry& entry : s.entries) {
        if (!entry.drawing) continue;
        while (next != s.moved.end() && *next < entry) s.merged.push_back(*next++);
        s.merged.push_back(entry);
    }
    s.merged.insert(s.merged.end(), next, s.moved.end());
    std::swap(s.entries, s.merged);
}

bool RebuildIfStale(State& s)
{
    uint32_t version = Scene::TreeVersion();
    if (!s.stale && version == s.treeVersion) return false;
    BuildAnew(s);
    s.treeVersion = version;
    s.stale = false;
    return true;
}

// Prefetches an object that will be drawn soon into the processor's cache. Waiting for memory takes longer than drawing
// a small sprite.
void Prefetch(const void* thing, size_t size)
{
    for (size_t at = 0; at < size; at += 64) __builtin_prefetch(static_cast<const char*>(thing) + at);
}

// The rectangle of a mask in pixels; for a rotated one, the box around it.
Rect PixelsOf(const Mask& mask, const Painter::View& view)
{
    auto corners = mask.node->area->WorldCorners();
    Vec2 first = view.ToPixel(corners[0].XY());
    Vec2 min = first, max = first;
    for (const Vec3& corner : corners) {
        Vec2 pixel = view.ToPixel(corner.XY());
        min = {std::min(min.x, pixel.x), std::min(min.y, pixel.y)};
        max = {std::max(max.x, pixel.x), std::max(max.y, pixel.y)};
    }
    return Rect::Between(min, max);
}

void UpdateContainers(State& s, const Painter::View& view)
{
    for (size_t i = 1; i < s.containers.size(); i++) {
        Container& container = s.containers[i];
        const Container& above = s.containers[size_t(container.above)];
        // The outermost canvas decides. If it is a screen canvas, only its camera draws what is on it.
        bool screen = container.canvas && container.canvas->GetKind() == Canvas::Kind::Screen;
        container.only = above.canvas ? above.only : screen ? container.canvas->GetCamera() : nullptr;
        container.alpha = above.alpha * (container.group ? container.group->alpha : 1);
        container.clip = above.clip;
        if (container.mask && container.mask->node->area) {
            Rect own = PixelsOf(*container.mask, view);
            container.clip = above.clip ? above.clip->Common(own) : own;
        }
    }
}

}  // namespace

void DrawOrder::Enter(Drawing& drawing)
{
    drawing.listed = S().drawings.size();
    S().drawings.push_back(&drawing);
    S().stale = true;
}

void DrawOrder::Leave(Drawing& drawing)
{
    // The order of this list does not matter, so the last drawing fills the gap.
    auto& all = S().drawings;
    all[drawing.listed] = all.back();
    all.back()->listed = drawing.listed;
    all.pop_back();
    S().stale = true;
}

void DrawOrder::CountContainer(const Node& node, int by)
{
    auto& counts = S().containerCounts;
    if (node.slot >= counts.size()) counts.resize(node.slot + 1);
    counts[node.slot] = uint8_t(counts[node.slot] + by);
    S().stale = true;
}

void DrawOrder::Rebuild() { S().stale = true; }

void DrawOrder::Sort()
{
    if (!RebuildIfStale(S())) SortMoved(S());
}

void DrawOrder::Draw(const Camera& camera, Painter& painter)
{
    State& s = S();
    RebuildIfStale(s);
    UpdateContainers(s, painter.view);

    int applied = 0;  // the container whose clip and opacity the painter has now
    auto draw = [&](Drawing& drawing, int index) {
        const Container& container = s.containers[size_t(index)];
        if (container.alpha <= 0) return;
        if (index != applied) {
            painter.SetClip(container.clip);
            painter.alpha = container.alpha;
            applied = index;
        }
        drawing.Draw(painter);
    };
    const Rect visible = camera.Visible();
    auto sees = [&](const Entry& entry) {
        const Camera* only = s.containers[size_t(entry.container)].only;
        return (only ? only == &camera : (camera.mask & entry.nodeLayer) != 0) && entry.reach.Overlaps(visible);
    };
    constexpr size_t ahead = 8;  // how many entries ahead drawings are prefetched
    // One try block serves for many drawings. After an exception the outer loop goes on with the next drawing.
    for (size_t i = 0; i < s.entries.size(); i++) {
        try {
            for (; i < s.entries.size(); i++) {
                const Entry& entry = s.entries[i];
                if (i + ahead < s.entries.size() && sees(s.entries[i + ahead])) {
                    Prefetch(s.entries[i + ahead].drawing, sizeof(SpriteView));  // the class of most drawings
                    Prefetch(s.entries[i + ahead].node, sizeof(Node));
                }
                if (!sees(entry)) continue;
                if (entry.kind != Kind::Canvas) {
                    draw(*entry.drawing, entry.container);
                    continue;
                }
                for (uint32_t k = entry.first; k < entry.first + entry.count; k++) {
                    draw(*s.contents[k].drawing, s.contents[k].container);
                }
            }
        } catch (...) {
            Log::Exception("Drawing");
        }
    }
    painter.SetClip({});
    painter.alpha = 1;
}

std::vector<DrawOrder::Place> DrawOrder::All()
{
    Sort();
    State& s = S();
    std::vector<Place> all;
    all.reserve(s.entries.size() + s.contents.size());
    for (const Entry& entry : s.entries) {
        all.push_back({entry.drawing, s.containers[size_t(entry.container)].canvas});
        for (uint32_t k = entry.first; k < entry.first + entry.count; k++) {
            all.push_back({s.contents[k].drawing, s.containers[size_t(s.contents[k].container)].canvas});
        }
    }
    return all;
}

}  // namespace engine

#include "engine/scene/Drawing.h"

#include <numbers>

#include "engine/scene/Area.h"
#include "engine/scene/DrawOrder.h"
#include "engine/scene/Recolour.h"
#include "engine/ui/Canvas.h"

namespace engine {

COMPONENT(Drawing)

void Drawing::Enabled()
{
    sortsItself = sortsItself || order != 0 || int(sorting) != 0;  // templates set both fields without SetOrder
    DrawOrder::Enter(*this);
}

void Drawing::Disabled() { DrawOrder::Leave(*this); }

void Drawing::SetSortingLayer(int layer)
{
    if (sortsItself && int(sorting) == layer) return;
    sorting = SortingLayerId(layer);
    sortsItself = true;
    DrawOrder::Rebuild();
}

void Drawing::SetOrder(int32_t to)
{
    if (sortsItself && order == to) return;
    order = to;
    sortsItself = true;
    DrawOrder::Rebuild();
}

void Drawing::SetValue(const std::string& key, const Color& value)
{
    auto at = std::ranges::find(own, key, &std::pair<std::string, Color>::first);
    if (at == own.end()) at = own.emplace(at, key, Color());
    at->second = value;
}

Color Drawing::Value(const std::string& key, const Color& otherwise) const
{
    for (const auto& [name, value] : own) {
        if (name == key) return value;
    }
    const Color* shared = look ? look->values.Find(key) : nullptr;
    return shared ? *shared : otherwise;
}

// ---- bounds

static Rect BoundsOf(const Affine& world, const Rect& box)
{
    Vec2 x = world.x.XY() * box.width, y = world.y.XY() * box.height;
    Vec2 corner = world.Point({box.x, box.y, 0}).XY();
    Vec2 min = corner + Vec2{std::min(x.x, 0.0f) + std::min(y.x, 0.0f), std::min(x.y, 0.0f) + std::min(y.y, 0.0f)};
    return {min.x, min.y, std::abs(x.x) + std::abs(y.x), std::abs(x.y) + std::abs(y.y)};
}

Rect Drawing::WorldBounds() const { return BoundsOf(node->World(), LocalBounds()); }

Rect WorldBounds(const Node& node)
{
    std::optional<Rect> all;
    for (const Drawing* drawing : node.GetAllWithin<Drawing>(Node::Hidden::Skip)) {
        if (!drawing->IsOn()) continue;
        Rect one = drawing->WorldBounds();
        all = all ? all->Joined(one) : one;
    }
    return all.value_or(Rect{node.WorldPosition().x, node.WorldPosition().y, 0, 0});
}

// ---- looks

namespace {

constexpr Color warmTint = Color::Hex(0xF3E6DC);  // turns the grey of greyed drawings into a warm one

bool IsInView(const Painter::View& view, const Rect& bounds)
{
    Vec2 half = view.target / (2 * view.scale);
    return bounds.Overlaps(Rect::Between(view.middle - half, view.middle + half));
}

// Paints a piece of a picture as far as it lies within `shown`.
void PaintWithin(Painter& painter, const TexturePart& from, const Affine& world, const Rect& box, const Rect& shown,
                 const Color& color)
{
    Rect seen = box.Common(shown);
    if (seen.width <= 0 || seen.height <= 0) return;
    float across = from.part.width / box.width, down = from.part.height / box.height;
    Rect part{from.part.x + (seen.x - box.x) * across, from.part.y + (box.Max().y - seen.Max().y) * down,
              seen.width * across, seen.height * down};
    painter.Picture(from.texture, part, world, seen, color);
}

// Fills a box except for a round opening, with triangles between the edge of the opening and the edge of the box. The
// corners of the box get vertices of their own.
void PaintAround(Painter& painter, const Affine& world, const Rect& box, Vec2 middle, float radius, const Color& color)
{
    constexpr int steps = 64;
    constexpr float fullTurn = 2 * std::numbers::pi_v<float>;
    std::vector<float> angles;
    for (int i = 0; i < steps; i++) angles.push_back(float(i) / steps * fullTurn - fullTurn / 2);
    for (float x : {box.x, box.Max().x}) {
        for (float y : {box.y, box.Max().y}) angles.push_back(std::atan2(y - middle.y, x - middle.x));
    }
    std::sort(angles.begin(), angles.end());
    angles.push_back(angles[0] + fullTurn);  // closes the ring

    std::vector<Vertex> vertices;
    std::vector<int> indices;
    for (size_t i = 0; i < angles.size(); i++) {
        Vec2 way{std::cos(angles[i]), std::sin(angles[i])};
        // How far the sides of the box are from the middle in this direction. The nearer one is the edge.
        float x = (way.x > 0 ? box.Max().x - middle.x : middle.x - box.x) / std::max(std::abs(way.x), 1e-6f);
        float y = (way.y > 0 ? box.Max().y - middle.y : middle.y - box.y) / std::max(std::abs(way.y), 1e-6f);
        float edge = std::min(x, y);
        vertices.push_back({middle + way * std::min(radius, edge), {}, color});
        vertices.push_back({middle + way * edge, {}, color});
        int at = 2 * int(i);
        if (i + 1 < angles.size()) indices.insert(indices.end(), {at, at + 1, at + 3, at, at + 3, at + 2});
    }
    painter.Mesh(nullptr, vertices, indices, world);
}

}  // namespace

const std::string& Drawing::LookName() const
{
    static const std::string plain;
    return look ? look->name : plain;
}

Recolour Drawing::Change() const
{
    return {Number("_Hue", 0), Number("_Saturation", 1), Number("_Value", 1), LookName() == "grey",
            LookName() == "crop"};
}

Color Drawing::InLooks(const Color& color, Ink ink) const
{
    if (!HasLooks()) return color;
    Recolour change = Change();
    change.round = false;                         // only pictures can be cut
    if (ink == Ink::OnPicture) change.value = 1;  // Paint changes the brightness of the picture itself
    Color plain = change.IsPlain() ? color : Recoloured(color, change);
    return plain * Value("_Color") * (change.grey ? warmTint : Color());
}

void Drawing::Paint(Painter& painter, const Texture* texture, const Rect& part, const Rect& box, const Affine& world,
                    const Color& color) const
{
    if (!HasLooks()) return painter.Picture(texture, part, world, box, color);
    if (!IsInView(painter.view, BoundsOf(world, box))) return;  // effects are slow to draw

    const std::string& name = LookName();
    Color ink = InLooks(color, texture ? Ink::OnPicture : Ink::Alone);
    if (name == "hole") {
        const Canvas* canvas = Canvas::Of(*node);
        Vec2 at{Value("_Center").r, Value("_Center").g};
        Vec2 middle = canvas ? node->ToLocal(canvas->CanvasToWorld(at)).XY() : at;
        float radius = Number("_Slider", 0);
        Vec2 half = radius > 0 ? Vec2{radius, radius} : Vec2{Number("_SliderX", 0), Number("_SliderY", 0)};
        Rect hole = Rect::Between(middle - half, middle + half).Common(box);
        TexturePart from{texture, part};
        if (hole.width <= 0 || hole.height <= 0) return PaintWithin(painter, from, world, box, box, ink);
        Vec2 min = box.Min(), max = box.Max();
        // The parts of the box below, above, left and right of the opening.
        for (const Rect& side : {Rect::Between(min, {max.x, hole.y}), Rect::Between({min.x, hole.Max().y}, max),
                                 Rect::Between({min.x, hole.y}, {hole.x, hole.Max().y}),
                                 Rect::Between({hole.Max().x, hole.y}, {max.x, hole.Max().y})}) {
            PaintWithin(painter, from, world, box, side, ink);
        }
        if (radius > 0 && hole.Contains(middle)) PaintAround(painter, world, hole, middle, radius, ink);
        return;
    }

    TexturePart from{texture, part};
    if (Recolour change = Change(); texture && !change.IsPlain()) from = Recoloured(*texture, part, change);

    Rect shown = box;
    if (name == "sweep") {
        shown = LocalBounds();
        shown.width *= Clamp01(Number("_Percent", 1));
    }
    PaintWithin(painter, from, world, box, shown, ink);
}

void Drawing::Paint(Painter& painter, const Texture* texture, const Rect& part, std::vector<Vertex> vertices,
                    std::span<const int> indices) const
{
    if (HasLooks()) {
        TexturePart from{texture, part};
        if (Recolour change = Change(); texture && !change.IsPlain()) from = Recoloured(*texture, part, change);
        for (Vertex& vertex : vertices) {
            vertex.color = InLooks(vertex.color, texture ? Ink::OnPicture : Ink::Alone);
            vertex.picture += from.part.Min() - part.Min();
        }
        texture = from.texture;
    }
    painter.Mesh(texture, vertices, indices, node->World());
}

}  // namespace engine

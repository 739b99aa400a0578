#include "engine/ui/Image.h"

#include <numbers>

namespace engine {

COMPONENT(Graphic)
COMPONENT(Catcher)
COMPONENT(Image)

namespace {

// The factor by which two borders have to shrink to fit into a length.
float Fit(float borders, float size) { return borders > size ? size / borders : 1; }

// Divides a length into the first border, the middle and the last border. `fit` scales both borders.
struct Cuts {
    float places[4];

    Cuts(float from, float size, float first, float last, float fit = 1)
    {
        places[0] = from;
        places[1] = from + first * fit;
        places[2] = from + size - last * fit;
        places[3] = from + size;
    }
};

}  // namespace

Vec2 Image::PreferredSize() const
{
    return sprite ? Vec2{sprite->region.width, sprite->region.height} : node->area->Size();
}

void Image::SetNativeSize() { node->area->SetSize(PreferredSize()); }

void Image::Draw(Painter& painter)
{
    Rect box = node->area->Local();
    if (sprite && keepAspect && sprite->region.height > 0 && box.height > 0) {
        float fit = std::min(box.width / sprite->region.width, box.height / sprite->region.height);
        Vec2 size = sprite->region.Size() * fit;
        box = {box.x + (box.width - size.x) / 2, box.y + (box.height - size.y) / 2, size.x, size.y};
    }
    if (fill == Fill::Clockwise) {
        DrawTurning(painter, box);
    } else {
        DrawPieces(painter, box);
    }
}

void Image::DrawPieces(Painter& painter, const Rect& box)
{
    // The part of the box that `fill` shows. The picture is cut off there, not squeezed.
    Rect shown = box;
    float part = Clamp01(amount);
    if (fill == Fill::Right || fill == Fill::Left) shown.width *= part;
    if (fill == Fill::Up || fill == Fill::Down) shown.height *= part;
    if (fill == Fill::Left) shown.x += box.width - shown.width;
    if (fill == Fill::Down) shown.y += box.height - shown.height;
    if (shown.width <= 0 || shown.height <= 0) return;
    if (!sprite) return Paint(painter, nullptr, {}, shown);

    const Rect& r = sprite->region;
    const Edges& b = sprite->border;
    // In a low box the left and right borders shrink like the upper and lower ones, so that the ends of a thin bar stay
    // round. In a narrow box the upper and lower ones keep their height: the filling of a nearly empty bar must not
    // stick out of the bar's round end.
    float scaleY = Fit(b.bottom + b.top, box.height), scaleX = std::min(scaleY, Fit(b.left + b.right, box.width));
    Cuts x(box.x, box.width, b.left, b.right, scaleX), y(box.y, box.height, b.bottom, b.top, scaleY);
    Cuts u(r.x, r.width, b.left, b.right), v(r.y, r.height, b.top, b.bottom);
    // Rotated pieces have soft edges, and the background would show between them. So they are drawn as one mesh.
    bool asOne = b != Edges{} && !node->World().IsUpright();
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    for (int row = 0; row < 3; row++) {
        for (int column = 0; column < 3; column++) {
            Rect piece = Rect::Between({x.places[column], y.places[row]}, {x.places[column + 1], y.places[row + 1]});
            if (piece.width <= 0 || piece.height <= 0) continue;
            Rect seen = piece.Common(shown);
            if (seen.width <= 0 || seen.height <= 0) continue;
            // Rows of a picture count from the top, those of a box from the bottom.
            Rect source =
                Rect::Between({u.places[column], v.places[2 - row]}, {u.places[column + 1], v.places[3 - row]});
            float pixelsX = source.width / piece.width, pixelsY = source.height / piece.height;  // per unit of the box
            Rect seenSource{source.x + (seen.x - piece.x) * pixelsX,
                            source.y + (piece.Max().y - seen.Max().y) * pixelsY, seen.width * pixelsX,
                            seen.height * pixelsY};
            if (!asOne) {
                Paint(painter, sprite->texture.get(), seenSource, seen);
                continue;
            }
            int at = int(vertices.size());
            indices.insert(indices.end(), {at, at + 1, at + 2, at, at + 2, at + 3});
            Vec2 low = seen.Min(), high = seen.Max(), first = seenSource.Min(), last = seenSource.Max();
            vertices.insert(vertices.end(), {{low, {first.x, last.y}, color},
                                             {{low.x, high.y}, first, color},
                                             {high, {last.x, first.y}, color},
                                             {{high.x, low.y}, last, color}});
        }
    }
    if (asOne) Paint(painter, sprite->texture.get(), r, std::move(vertices), indices);
}

// A fan of triangles around the middle, from the top clockwise along the edge of the box.
void Image::DrawTurning(Painter& painter, const Rect& box)
{
    float part = Clamp01(amount);
    if (part <= 0) return;
    Rect region = sprite ? sprite->region : Rect{0, 0, 1, 1};
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    auto add = [&](Vec2 share) {  // a point of the box, from -1 to 1 on each axis
        vertices.push_back({box.Middle() + share * box.Size() / 2,
                            region.Middle() + Vec2{share.x, -share.y} * region.Size() / 2, color});
    };
    add({});
    constexpr int steps = 32;  // a multiple of 8, so that the corners of the box are among them
    for (int i = 0; i <= steps; i++) {
        float at = std::min(float(i) / steps, part);
        float angle = at * 2 * std::numbers::pi_v<float>;
        Vec2 way{std::sin(angle), std::cos(angle)};
        add(way / std::max(std::abs(way.x), std::abs(way.y)));  // where this way reaches the edge of the box
        if (i > 0) indices.insert(indices.end(), {0, i, i + 1});
        if (at == part) break;
    }
    Paint(painter, sprite ? sprite->texture.get() : nullptr, region, std::move(vertices), indices);
}

}  // namespace engine

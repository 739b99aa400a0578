#include "engine/scene/LineView.h"

namespace engine {

COMPONENT(LineView)

Rect LineView::LocalBounds() const
{
    if (points.empty()) return {};
    Rect all{points[0].x, points[0].y, 0, 0};
    for (Vec2 p : points) all = all.Joined({p.x, p.y, 0, 0});
    return {all.x - width / 2, all.y - width / 2, all.width + width, all.height + width};
}

void LineView::DrawPairs(Painter& painter) const
{
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    for (size_t i = 0; i + 1 < points.size(); i += 2) {
        const Vec2 begin = points[i], end = points[i + 1], way = (end - begin).Unit();
        const Vec2 side = Vec2{-way.y, way.x} * (width / 2);
        const int first = int(vertices.size());
        for (Vec2 corner : {begin + side, begin - side, end - side, end + side}) {
            vertices.push_back({corner, {}, color});
        }
        indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    if (!vertices.empty()) painter.Mesh(nullptr, vertices, indices, node->World());
}

void LineView::Draw(Painter& painter)
{
    if (pairs) return DrawPairs(painter);
    std::vector<Vec2> all;
    for (Vec2 p : points) {
        if (all.empty() || p != all.back()) all.push_back(p);
    }
    bool ring = closed && all.size() > 2;
    if (ring && all.front() == all.back()) all.pop_back();
    if (all.size() < 2) return;

    // Two vertices at each point, on the bisector of its angle, so that neighbouring segments meet.
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    size_t count = all.size();
    for (size_t i = 0; i < count; i++) {
        Vec2 in = i > 0 || ring ? (all[i] - all[(i + count - 1) % count]).Unit() : Vec2();
        Vec2 out = i + 1 < count || ring ? (all[(i + 1) % count] - all[i]).Unit() : Vec2();
        Vec2 way = (in + out).Unit();
        if (way == Vec2()) way = in;  // the line turns back on itself
        Vec2 piece = in == Vec2() ? out : in;
        // The sharper a corner is, the further out its sides meet. The limit keeps sharp corners from becoming spikes.
        float reach = std::min(3.f, 1 / std::max(0.01f, way.x * piece.x + way.y * piece.y));
        Vec2 side = Vec2{-way.y, way.x} * (width / 2 * reach);
        vertices.push_back({all[i] + side, {}, color});
        vertices.push_back({all[i] - side, {}, color});
    }
    int corners = int(vertices.size());
    for (int i = 0; i < (ring ? corners : corners - 2); i += 2) {
        int next = (i + 2) % corners;
        indices.insert(indices.end(), {i, i + 1, next + 1, i, next + 1, next});
    }
    painter.Mesh(nullptr, vertices, indices, node->World());
}

}  // namespace engine

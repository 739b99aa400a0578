#include "game/ui/PolygonImage.h"

#include <numbers>

#include "engine/scene/Area.h"

COMPONENT(PolygonImage)

void PolygonImage::Created() { edgeWeights = node->GetOrAdd<PolygonImageEdge>(); }

std::vector<Vec2> PolygonImage::Corners() const
{
    std::vector<Vec2> corners;
    Rect box = node->area->Local();
    float radius = std::min(box.width, box.height) / 2;
    const auto& weights = edgeWeights->Weights();
    for (size_t i = 0; i < weights.size(); i++) {
        float angle = (0.25f + float(i) / float(weights.size())) * 2 * std::numbers::pi_v<float>;
        corners.push_back(box.Middle() + Vec2{std::cos(angle), std::sin(angle)} * (radius * weights[i]));
    }
    return corners;
}

void PolygonImage::Draw(engine::Painter& painter)
{
    const engine::Texture* texture = m_Texture ? m_Texture->texture.get() : nullptr;
    Rect part = m_Texture ? m_Texture->region : Rect();
    std::vector<Vec2> corners = Corners();
    if (corners.size() < 3) return Paint(painter, texture, part, node->area->Local());

    // Each triangle is textured with the picture's lower left half, whose corner lies at the chart's centre.
    std::vector<engine::Vertex> vertices;
    std::vector<int> indices;
    for (size_t i = 0; i < corners.size(); i++) {
        int first = int(vertices.size());
        vertices.push_back({node->area->Local().Middle(), {part.x, part.Max().y}, color});
        vertices.push_back({corners[(i + 1) % corners.size()], part.Min(), color});
        vertices.push_back({corners[i], part.Max(), color});
        indices.insert(indices.end(), {first, first + 1, first + 2});
    }
    Paint(painter, texture, part, std::move(vertices), indices);
}

bool PolygonImage::Covers(Vec2 point) const
{
    std::vector<Vec2> corners = Corners();
    Vec2 middle = node->area->Local().Middle(), at = point - middle;
    auto cross = [](Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; };
    for (size_t i = 0; i < corners.size(); i++) {
        Vec2 a = corners[i] - middle, b = corners[(i + 1) % corners.size()] - middle;
        float whole = cross(a, b);
        if (whole == 0) continue;
        // The barycentric coordinates of the point in the triangle between the middle and two neighbouring corners.
        float u = cross(at, b) / whole, v = cross(a, at) / whole;
        if (u >= 0 && v >= 0 && u + v <= 1) return true;
    }
    return false;
}

#include "engine/scene/MeshView.h"

#include "engine/scene/Fields.h"

namespace engine {

COMPONENT(MeshView)

void MeshView::Draw(Painter& painter)
{
    Color ink = color * Value("_Color");
    const Color white;
    if (ink == white) return painter.Mesh(texture.get(), vertices, indices, node->World());
    tinted = vertices;
    for (Vertex& vertex : tinted) vertex.color = vertex.color * ink;
    painter.Mesh(texture.get(), tinted, indices, node->World());
}

Rect MeshView::LocalBounds() const
{
    if (vertices.empty()) return {};
    Vec2 min = vertices[0].place, max = min;
    for (const Vertex& vertex : vertices) {
        min = {std::min(min.x, vertex.place.x), std::min(min.y, vertex.place.y)};
        max = {std::max(max.x, vertex.place.x), std::max(max.y, vertex.place.y)};
    }
    return Rect::Between(min, max);
}

}  // namespace engine

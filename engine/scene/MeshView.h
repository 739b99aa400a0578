#pragma once
#include <vector>

#include "engine/scene/Drawing.h"

namespace engine {

// Triangles of one texture in the scene, such as a map drawn as one piece. Upright boxes are drawn quickest when each
// is four vertices from the lower left clockwise and the triangles 0 1 2, 0 2 3.
class MeshView : public Drawing {
public:
    void Bind(Binder& binder) override;
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    std::shared_ptr<const Texture> texture;  // null: the triangles are plain colour
    std::vector<Vertex> vertices;
    std::vector<int> indices;  // three to a triangle

private:
    std::vector<Vertex> tinted;
};

}  // namespace engine

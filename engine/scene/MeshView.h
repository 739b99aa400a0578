#pragma once
#include <vector>

#include "engine/scene/Drawing.h"

namespace engine {

// Triangles of one texture in the scene, such as a map drawn as one piece. Rectangles that are not rotated are drawn
// fastest if each has four vertices, clockwise from the lower left, and the triangles 0 1 2 and 0 2 3.
class MeshView : public Drawing {
public:
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    std::shared_ptr<const Texture> texture;  // null: the triangles are plain colour
    std::vector<Vertex> vertices;
    std::vector<int> indices;  // three to a triangle

private:
    std::vector<Vertex> tinted;
};

}  // namespace engine

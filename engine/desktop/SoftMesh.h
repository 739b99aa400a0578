#pragma once
#include <span>

#include "engine/desktop/SoftPicture.h"
#include "engine/scene/Painter.h"

namespace engine {

// Triangles drawn without a graphics card, with soft edges and no seams between neighbours: each pixel is looked at in
// four places.
class SoftMesh {
public:
    // Vertices are placed in pixels; `corner` is the upper left one of the sheet. Without a picture they are plain
    // colour.
    static void Draw(Sheet& to, Vec2 corner, const Picture* picture, std::span<const Vertex> vertices,
                     std::span<const int> indices);
};

}  // namespace engine

#pragma once
#include <span>

#include "engine/desktop/SoftPicture.h"
#include "engine/scene/Painter.h"

namespace engine {

// Draws triangles without a graphics card. They are antialiased, with four samples per pixel, and have no seams between
// neighbours.
class SoftMesh {
public:
    // Vertices are placed in pixels; `corner` is the place of the sheet's upper left corner. Without a picture the
    // triangles are plain colour.
    static void Draw(Sheet& to, Vec2 corner, const Picture* picture, std::span<const Vertex> vertices,
                     std::span<const int> indices);
};

}  // namespace engine

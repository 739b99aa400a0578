#pragma once
#include <cstdint>
#include <optional>
#include <span>

#include "engine/core/Math.h"

namespace engine {

class Texture;

struct Vertex {
    Vec2 place;    // in the drawing's own coordinates
    Vec2 picture;  // texture coordinates in pixels, from the upper left corner
    Color color;
};

enum class Blend { Normal, Add };

// Draws the pictures and triangles of all drawings. A painter turns world coordinates into pixels by the view that the
// camera has set, and skips what lies outside. Without a texture, shapes are plain colour.
class Painter {
public:
    virtual ~Painter() = default;

    struct View;
    // A camera draws between Begin and End, into the texture `target` or, when that is null, on the screen. With a
    // transparent background the screen keeps what was drawn before, while a texture is cleared. Pairs of Begin and End
    // may be nested.
    virtual void Begin(const View& view, Texture* target, const Color& background) = 0;
    virtual void End() = 0;

    // Draws a part of a texture over `box`, a rectangle in the drawing's own coordinates.
    virtual void Picture(const Texture* texture, const Rect& part, const Affine& world, const Rect& box,
                         const Color& color, Blend blend = Blend::Normal) = 0;
    // Triangles, three indices each.
    virtual void Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                      const Affine& world, Blend blend = Blend::Normal) = 0;

    // Cuts off everything outside the clip, a rectangle in pixels of the target; without a value nothing is cut off.
    virtual void SetClip(std::optional<Rect> pixels) = 0;

    struct View {
        Vec2 middle;      // the world point in the middle of the target
        float scale = 1;  // pixels per world unit
        Vec2 target;      // the target's size in pixels
        // These pixels count from the upper left corner, unlike the screen points of a Camera.
        Vec2 ToPixel(Vec2 world) const
        {
            return {(world.x - middle.x) * scale + target.x / 2, target.y / 2 - (world.y - middle.y) * scale};
        }
    };
    View view;

    float alpha = 1;  // the opacity of all Groups around the present drawing; multiplied into every colour
};

}  // namespace engine

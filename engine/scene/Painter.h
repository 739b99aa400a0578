#pragma once
#include <cstdint>
#include <optional>
#include <span>

#include "engine/core/Math.h"

namespace engine {

class Texture;

struct Vertex {
    Vec2 place;    // in the drawing's own coordinates
    Vec2 picture;  // in pixels of the texture, from its upper left corner
    Color color;
};

enum class Blend { Normal, Add };

// Where drawings put their pictures. It turns world coordinates into pixels by the view that the camera has set, skips
// what lies outside, and knows the quickest way for each shape. Without a texture, shapes are plain colour.
class Painter {
public:
    virtual ~Painter() = default;

    struct View;
    // Between these two a camera draws. It draws into `target` where there is one, else on the screen; without a
    // background what stood there before stays, but a target begins clear. One pair may stand within another.
    virtual void Begin(const View& view, Texture* target, const Color& background) = 0;
    virtual void End() = 0;

    // A part of a texture over the rectangle `box` of a drawing's own coordinates.
    virtual void Picture(const Texture* texture, const Rect& part, const Affine& world, const Rect& box,
                         const Color& color, Blend blend = Blend::Normal) = 0;
    // Triangles, three indices each.
    virtual void Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                      const Affine& world, Blend blend = Blend::Normal) = 0;

    // Nothing shows outside the clip, a rectangle in pixels of the target; nothing at all means no clip.
    virtual void SetClip(std::optional<Rect> pixels) = 0;

    struct View {
        Vec2 middle;      // the world point in the middle of the target
        float scale = 1;  // pixels a world unit
        Vec2 target;      // the target's size in pixels
        // Pixels count from the upper left corner here, as pictures do.
        Vec2 ToPixel(Vec2 world) const
        {
            return {(world.x - middle.x) * scale + target.x / 2, target.y / 2 - (world.y - middle.y) * scale};
        }
    };
    View view;

    float alpha = 1;  // of the groups around the present drawing; mixed into every colour
};

}  // namespace engine

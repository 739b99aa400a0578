#pragma once
#include <memory>
#include <vector>

#include "engine/assets/Picture.h"
#include "engine/scene/Painter.h"

namespace engine {

// Works out where pictures and triangles lie in pixels. SdlPainter then draws them with the graphics card, SoftPainter
// without one.
class PixelPainter : public Painter {
public:
    virtual void BeginFrame() = 0;
    virtual void EndFrame() = 0;

    void Picture(const Texture* texture, const Rect& part, const Affine& world, const Rect& box, const Color& color,
                 Blend blend) override;
    void Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
              const Affine& world, Blend blend) override;
    void SetClip(std::optional<Rect> pixels) override;

protected:
    struct Corners {
        Vec2 corner, across, down;  // the upper left corner, and the edges from there; in pixels, y down
        Rect Bounds() const;
    };
    struct Box {
        int left, top, width, height;
    };
    // The longest side, in pixels, of a box that is drawn whole. Of a larger one only the visible part is drawn.
    static constexpr float largest = 2048;

    Corners Place(const Affine& world, const Rect& box) const;
    // Draws a box that is not rotated. Its edges are moved to whole pixels, so that boxes which touch in the world
    // touch on the screen.
    void DrawUpright(const Texture* texture, Rect part, const Corners& at, const Color& ink, Blend blend);

    // A negative width or height of `part` mirrors the picture. Without a texture the box is plain colour.
    virtual void DrawBox(const Texture* texture, const Rect& part, const Box& box, const Color& ink, Blend blend) = 0;
    // Draws a rotated box.
    virtual void DrawRotated(const Texture* texture, const Rect& part, const Corners& at, const Color& ink,
                             Blend blend);
    // The vertices are placed in pixels. `covered` is the visible part of their bounding box.
    virtual void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                               const Rect& covered, Blend blend) = 0;

    // Converts premultiplied colours, which result from drawing on a transparent target, to plain ones.
    static engine::Picture Straight(int width, int height, std::vector<Pixel> pixels);

    Rect clip;
};

}  // namespace engine

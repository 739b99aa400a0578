#pragma once
#include <memory>
#include <vector>

#include "engine/assets/Picture.h"
#include "engine/scene/Painter.h"

namespace engine {

// Brings what is drawn to its place in pixels. What is done there is left to the graphics card, or to us where there is
// none.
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
        Vec2 corner, across, down;  // in pixels, from the upper left
        Rect Bounds() const;
    };
    struct Box {
        int left, top, width, height;
    };
    static constexpr float largest = 2048;  // pixels of a side that is drawn whole, whether all of it is seen or not

    Corners Place(const Affine& world, const Rect& box) const;
    // Edges lie on whole pixels, so that what touches in the world touches on the screen.
    void DrawUpright(const Texture* texture, Rect part, const Corners& at, const Color& ink, Blend blend);

    // The part's width or height is negative where it is mirrored. Without a texture it is plain colour.
    virtual void DrawBox(const Texture* texture, const Rect& part, const Box& box, const Color& ink, Blend blend) = 0;
    virtual void DrawAskew(const Texture* texture, const Rect& part, const Corners& at, const Color& ink, Blend blend);
    // Placed in pixels, within the rectangle `covered`.
    virtual void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                               const Rect& covered, Blend blend) = 0;

    // What has been drawn over nothing has its colour multiplied by its opacity, and gets it back.
    static engine::Picture Straight(int width, int height, std::vector<Pixel> pixels);

    Rect clip;
};

}  // namespace engine

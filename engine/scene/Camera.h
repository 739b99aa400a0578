#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Node.h"
#include "engine/scene/Painter.h"

namespace engine {

class Texture;

// Looks straight at the scene. Screen points are pixels from the lower left corner, viewport points go from 0 to 1.
class Camera : public Component {
public:
    void Enabled() override;
    void Disabled() override;

    float FIELD(size) = 5;     // half the height of the visible part of the world, in world units
    LayerMask FIELD(mask);     // the node layers that the camera draws
    int32_t FIELD(depth) = 0;  // cameras draw one after another, the lower first
    Color FIELD(background) = {0, 0, 0, 0};

    // The texture that the camera draws into, at that texture's size; null for the screen.
    std::shared_ptr<Texture> target;

    Vec2 PixelSize() const;  // the size of the screen or the target
    Vec2 WorldToScreen(Vec3 world) const;
    Vec3 ScreenToWorld(Vec2 screen) const;  // with z = 0
    Vec2 WorldToViewport(Vec3 world) const;
    Vec3 ViewportToWorld(Vec2 viewport) const;
    Rect Visible() const;  // in world units
    bool Sees(const Rect& worldBounds) const { return Visible().Overlaps(worldBounds); }
    Painter::View View() const;

    void Draw(Painter& painter);

    // All active cameras, in drawing order.
    static std::vector<Camera*> All();
    static void DrawAll(Painter& painter);
};

}  // namespace engine

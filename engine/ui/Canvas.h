#pragma once
#include <optional>
#include <vector>

#include "engine/scene/Drawing.h"

namespace engine {

class Camera;

// The sheet that user interface stands on. Everything below its node is drawn in the order of the tree and sorts among
// the camera's other drawings as one thing; among equal canvases the younger is in front, and showing one again does
// not raise it. What has an order or a sorting layer of its own, be it a drawing or another canvas, leaves the sheet
// and sorts by itself.
//
// A screen canvas covers what its camera sees, with at least 1334 x 750 units. Its node is placed and sized so that the
// places of all nodes below are true places in the world. A world canvas stands in the scene, with 100 units to one of
// the world.
class Canvas : public Drawing {
public:
    static constexpr Vec2 reference{1334, 750};

    enum class Kind { Screen, World };

    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void LateUpdate() override { Fit(); }
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    Kind GetKind() const { return kind; }
    void SetKind(Kind kind);

    // Without one of its own it uses that of the canvas above, else the last one to draw its node's layer.
    Camera* GetCamera() const;
    void SetCamera(Camera* camera);

    // Puts a screen canvas over what its camera sees now. It happens by itself once a frame.
    void Fit();

    Vec2 Size() const;     // in canvas units
    float Scale() const;   // pixels to a unit
    float Detail() const;  // the same in a few steps, so that letters are not drawn anew while a camera zooms

    // Canvas points count from the middle, screen points from the lower left corner in pixels.
    Vec2 ScreenToCanvas(Vec2 screen) const;
    Vec2 CanvasToScreen(Vec2 point) const;
    Vec2 WorldToCanvas(Vec3 world) const;
    Vec3 CanvasToWorld(Vec2 point) const;

    uint64_t Age() const { return age; }        // larger is younger
    double ShownAt() const { return shownAt; }  // in real time, the last time

    // The canvas that a node stands on, or null.
    static Canvas* Of(const Node& node);

    // Everything that is drawn on canvases, the front first: the order in which touches look for their target.
    static std::vector<Drawing*> FrontFirst();

private:
    Kind kind = Kind::Screen;
    Ref<Camera> camera;
    std::optional<Vec3> placeBefore;  // where the node stood until it was fitted to the screen
    const uint64_t age = ++made;
    double shownAt = 0;
    static inline uint64_t made = 0;
};

}  // namespace engine

#pragma once
#include <optional>
#include <vector>

#include "engine/scene/Drawing.h"
#include "engine/scene/Fields.h"

namespace engine {

class Camera;

// The surface that user interface is drawn on. Everything below its node is drawn together, in the order of the tree.
// Among canvases of the same order the one created last is in front; showing a canvas again does not bring it forward.
// Drawings and canvases below that have an order or a sorting layer of their own are not drawn with this canvas, but
// take their own place among everything that the camera draws.
//
// A screen canvas covers what its camera sees and is at least 1334 x 750 units large. Its node lies in the world where
// the camera looks, so the world positions of all nodes below are correct. A world canvas stands in the scene; 100 of
// its units make one world unit.
class Canvas : public Drawing {
public:
    static constexpr Vec2 reference{1334, 750};

    enum class Kind { Screen, World };

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void LateUpdate() override { Fit(); }
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    Kind GetKind() const { return kind; }
    void SetKind(Kind kind);

    // The camera that was set, else that of the canvas above, else the last one that draws the node's layer on the
    // screen; null when there is none.
    Camera* GetCamera() const;
    void SetCamera(Camera* camera);

    // Puts a screen canvas over what its camera sees now. This happens by itself once a frame.
    void Fit();

    Vec2 Size() const;    // in canvas units
    float Scale() const;  // pixels per canvas unit
    // Scale() for drawing letters. On a world canvas it is rounded up to one of a few steps, so that letters need not
    // be drawn anew in each frame while the camera zooms.
    float Detail() const;

    // Canvas points count from the middle, screen points from the lower left corner in pixels.
    Vec2 ScreenToCanvas(Vec2 screen) const;
    Vec2 CanvasToScreen(Vec2 point) const;
    Vec2 WorldToCanvas(Vec3 world) const;
    Vec3 CanvasToWorld(Vec2 point) const;

    uint64_t SerialNumber() const { return serialNumber; }  // a canvas created later has a larger number
    double ShownAt() const { return shownAt; }              // when the canvas was last shown, in real time

    // The canvas that a node stands on, or null.
    static Canvas* Of(const Node& node);

    // Everything that is drawn on canvases, the front first: the order in which touches look for their target.
    static std::vector<Drawing*> FrontFirst();

private:
    Kind FIELD(kind) = Kind::Screen;
    Ref<Camera> ownCamera;            // set by SetCamera
    std::optional<Vec3> placeBefore;  // the node's position before Fit() first moved it; restored by SetKind(World)
    const uint64_t serialNumber = ++lastSerialNumber;
    double shownAt = 0;
    static inline uint64_t lastSerialNumber = 0;
};

bool ReadField(std::string_view text, Canvas::Kind& kind);
std::string WriteField(Canvas::Kind kind);

}  // namespace engine

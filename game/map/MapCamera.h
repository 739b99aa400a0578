#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Camera.h"

// The camera that shows the map. Objects and signs on the map only ask it what the player sees. CameraGestureMgr, its
// subclass, moves it.
class MapCamera : public engine::Component {
public:
    void Created() override;

    static MapCamera* Instance();

    static constexpr float ENTER_GAME_ORTHOGRAPHIC_SIZE = 6.5f;  // initial camera size in chapters and festivals

    engine::Vec3 CameraPosition() const { return gameCamera->node->Position(); }
    float CanvasUnit() const;  // scale for nodes on the map that shall look as large as on a panel
    // The scale for signs over the map. In close views a sign is as large as on a panel. In views wider than
    // ENTER_GAME_ORTHOGRAPHIC_SIZE it shrinks with the map, but never below half that size, so that it stays legible.
    float SignScale() const;
    const engine::Rect& ViewRange() const { return viewRange; }  // the rectangle that the view does not leave
    engine::Vec3 ReturnLeftUpPos() const { return {viewRange.x, viewRange.y + viewRange.height}; }
    engine::Vec3 ReturnRightDownPos() const { return {viewRange.x + viewRange.width, viewRange.y}; }

    engine::Camera* FIELD(gameCamera);

protected:
    engine::Rect viewRange;
};

#pragma once
#include <vector>

#include "engine/Names.h"

// Switches decorations of the map off while the camera on this node does not see them, so that a large map costs no
// more than the part in view. A margin of half a view on each side stays on. The decorations are checked only when the
// view has left that margin or become much smaller, because each check makes the engine sort all drawings again.
class RendererCull : public Component {
public:
    void Created() override;
    void LateUpdate() override;

    // Adds a decoration until it is destroyed or returns to its pool. Its node is switched with all nodes below it, so
    // do not add anything that must go on out of sight, or that other code hides. `movement`, an endless animation, is
    // paused while the decoration is off.
    static void RegisterRenderer(engine::Drawing* drawing, Tween movement = {});

private:
    struct Decoration {
        Ref<engine::Drawing> drawing;
        Tween movement;
    };
    Camera* rendererCamera = nullptr;
    std::vector<Decoration> rendererList;
    Rect checkedView;  // the view at the last check, with its margin; decorations in it are on
};

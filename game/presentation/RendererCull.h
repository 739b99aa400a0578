#pragma once
#include <vector>

#include "engine/Names.h"

// Switches decorations off while the camera on its node does not see them, so that a large map costs no more than the
// part in view. They are on again half a view before their turn, and it looks only when the view has left that margin
// or become much smaller, for each time the drawing order is built anew.
class RendererCull : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

    // For as long as the drawing lives, or its life from a pool. Its node is switched with all that hangs below it:
    // nothing that has to go on, or that others hide, belongs here. The movement, one without end, rests meanwhile.
    static void RegisterRenderer(engine::Drawing* drawing, Tween movement = {});

private:
    struct Decoration {
        Ref<engine::Drawing> drawing;
        Tween movement;
    };
    Camera* rendererCamera = nullptr;
    std::vector<Decoration> rendererList;
    Rect lit;  // the view then, with its margin: what lies there is on
};

#pragma once
#include <vector>

#include "engine/Names.h"

// Switches things off while the camera on its node does not see them, so that a large map costs no more than the part
// in view. It looks before the camera draws, if that has changed since, and switches the node of a drawing with all
// that hangs below it: nothing that has to go on, or that others hide, belongs here.
class RendererCull : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    static void RegisterRenderer(engine::Drawing* drawing);  // for as long as it lives, or its life from a pool

    int32_t capacity = 100;  // places for drawings; twice as many when they run out

private:
    struct Sight {
        Vec3 place;
        float size = 0;
        engine::Quaternion rotation;
        Vec2 screen;
    };
    Sight Look() const;
    void Cull();

    Camera* rendererCamera = nullptr;
    std::vector<Ref<engine::Drawing>> rendererList;
    size_t firstFree = 0;  // no place before it is free
    Sight last;
};

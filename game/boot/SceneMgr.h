#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class VeliskSlider;
}  // namespace engine

struct UpdateFileInfo;
struct VersionInfo;

// The launcher, the first scene: sees to it that the player's folder holds the archives that came with this program, or
// what updates have made of them, and that all are whole. Then the game begins.
class SceneMgr : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Started() override;

private:
    void PreWarmLocalRes();
    engine::Routine CopyLocalAssets(VersionInfo list, std::vector<UpdateFileInfo> wanted);
    void RefuseToGreetAStranger();
    void EnterMainScene();

    engine::VeliskSlider* loadingSlider = nullptr;
    engine::Label* loadingText = nullptr;
};

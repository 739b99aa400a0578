#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class VeliskSlider;
}  // namespace engine

struct UpdateFileInfo;
struct VersionInfo;

// The launcher, which is the first scene. Makes sure that the player's folder (AssetFolder) holds undamaged archives:
// those that came with this program, or newer ones from updates. Then it loads the game's main scene.
class SceneMgr : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Started() override;

private:
    engine::Routine PreWarmLocalRes();
    engine::Routine CopyLocalAssets(VersionInfo list, std::vector<UpdateFileInfo> wanted);
    void ShowUnreadableSettings();
    void EnterMainScene();

    engine::VeliskSlider* loadingSlider = nullptr;
    engine::Label* loadingText = nullptr;
};

#include "game/features/evolution/EvolutionaryEntrance.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/evolution/EvolutionModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/FingerMgr.h"
#include "game/map/MapMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(EvolutionaryEntrance)

namespace {
// Whether the player has been shown the shrine and has visited it, as the player's profile stores it.
enum Visit : int32_t { NotShown, Shown, Visited };
}  // namespace

void EvolutionaryEntrance::Created()
{
    evolutionaryHand->SetActive(false);
    AnimMgr::PlayWeekCardItemAnimation(gate);  // floats up and down
    GlobalVariable::Event_GameStateChange().Add(this, [this](GameState) { content->SetActive(OnIsland()); });
    MapMgr::Event_MapInitialzeLoadFinish().Add(this, [this] { Run(ShowOnce()); });
    PlayerData::Event_LevelChanged().Add(this, [this](int32_t) { Run(ShowOnce()); });
    FingerMgr::Event_FingerUp().Add(this,
                                    [this](FingerMgrOperation, const engine::Gesture&) { EvolutionaryHandHide(); });
}

void EvolutionaryEntrance::EvolutionaryHandHide() { evolutionaryHand->SetActive(false); }

// False while the map is being built, which moves the camera away again.
bool EvolutionaryEntrance::IsToBeShown() const
{
    return content->IsActive() && !MapMgr::IsMapInitialzeLoading() &&
           PlayerData::Level() >= EvolutionModel::EvolutionOpenLevel &&
           PlayerProfile::LoadEvolutionarySystemStart() == NotShown;
}

Routine EvolutionaryEntrance::ShowOnce()
{
    co_await Until([this] { return !IsToBeShown() || CameraGestureMgr::IsFree(); });
    if (!IsToBeShown()) co_return;
    PlayerProfile::SaveEvolutionarySystemStart(Shown);
    CameraGestureMgr::Instance()->MoveCamera(node->WorldPosition(), 1);
    evolutionaryHand->SetActive(true);
}

void EvolutionaryEntrance::Tapped()
{
    if (!content->IsActive()) return;
    constexpr int32_t level = EvolutionModel::EvolutionOpenLevel;
    if (PlayerData::Level() < level) return AnimMgr::PlayOpensAtLevelTip(level);
    AnalyticsModel::UserDefineEvent(SelfEvent::EVOLUTIONARYSYSTEM_CLICK_LAND);
    evolutionaryHand->SetActive(false);
    Debug::Log("Enter.....");
    constexpr auto evolutionLesson = TutorialSection::PurificationHouse;
    // This device stores only its own visits. The player may have had the lesson on another one.
    if (PlayerProfile::LoadEvolutionarySystemStart() == Visited || TutorialModel::IsTutorialComplete(evolutionLesson)) {
        UIMgr::ShowUI(UIDef::EvolutionaryUI);
        return;
    }
    // The first visit begins a lesson, whose last panel opens the evolution window.
    PlayerProfile::SaveEvolutionarySystemStart(Visited);
    TutorialModel::UnLockTutorial(evolutionLesson);
}

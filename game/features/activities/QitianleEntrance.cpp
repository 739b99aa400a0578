#include "game/features/activities/QitianleEntrance.h"

#include "engine/motion/Skeleton.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(QitianleEntrance, HotSpot, content, qitianleHand, statue)

using Model = QitianleModel;

void QitianleEntrance::Created()
{
    qitianleHand->SetActive(false);
    Model::Event_EnteranceCanShow().Add(this, &QitianleEntrance::Guide);
}

void QitianleEntrance::Update()
{
    content->SetActive(Model::IsShow());
    if (!content->IsActive()) return;
    std::string_view move = Model::CanShowTipAnmation() ? "idle2" : "idle";
    const auto* playing = statue->Track(0);
    if (!playing || playing->Name() != move) statue->Set(0, move, true);
}

// Shows the player the entrance, once for each event. If a tutorial is on the screen, the player is shown the entrance
// when the event is next loaded.
void QitianleEntrance::Guide()
{
    if (!TutorialModel::HasAnyNotCompletedTutorial() && Model::IsShow() && Model::IsOpen()) Run(LookThere());
}

Routine QitianleEntrance::LookThere()
{
    co_await Until([] {
        return Model::IsShow() && Model::IsOpen() && CameraGestureMgr::IsFree() &&
               !TutorialModel::HasAnyNotCompletedTutorial();
    });
    if (!Model::RecordFirstTime(Model::FirstLogin)) co_return;
    qitianleHand->SetActive(true);
    CameraGestureMgr::Instance()->MoveCamera(node->WorldPosition(), 1);
}

void QitianleEntrance::Tapped()
{
    if (!content->IsActive()) return;
    if (!Model::IsOpen()) return AnimMgr::PlayOpensAtLevelTip(Model::QitianleConfig().participate_level);
    qitianleHand->SetActive(false);
    UIMgr::ShowUI(UIDef::QitianleUI);
}

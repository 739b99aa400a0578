#include "engine/motion/Skeleton.h"
#include "engine/Names.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/widgets/HotSpot.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using Model = QitianleModel;

// The statue off the coast that opens the seven-day event. Its seven lights dance while the player can claim something.
// When the event is first open to a player, the camera moves to the statue, and a hand points to it.
class QitianleEntrance : public HotSpot {
public:
    void Created() override;
    void Update() override;
    void Tapped() override;

private:
    void Guide();
    Routine LookThere();

    Node *FIELD(content), *FIELD(qitianleHand);
    engine::Skeleton* FIELD(statue);
};
COMPONENT(QitianleEntrance)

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

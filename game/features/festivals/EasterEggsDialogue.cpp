#include "game/features/festivals/EasterEggsDialogue.h"

#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"

FIELDS(EasterEggsDialogue, Speciality, context, nextDialogueButton, animationTran)

MapObject& EasterEggsDialogue::Egg() const { return *node->Parent()->Get<MapObject>(); }

void EasterEggsDialogue::Created() { nextDialogueButton->node->GetOrAdd<Group>(); }

void EasterEggsDialogue::OnTake()
{
    nextDialogueButton->click.Add(this, &EasterEggsDialogue::OnNextDailogueButtonClick);
}

// An egg that has talked before goes on with its latest line.
void EasterEggsDialogue::Enabled()
{
    isOver = false;
    context->SetText("……");
    if (int32_t last = EasterEggsModel::LastLine(Egg())) ShowLine(last);
    Run(Wobble());
}

void EasterEggsDialogue::LateUpdate()
{
    constexpr float unit = 0.01f;  // world units per canvas unit
    node->SetScale(CameraGestureMgr::Instance()->SignScale() / unit);
}

void EasterEggsDialogue::ShowLine(int32_t text)
{
    context->SetText(L10NMgr::GetText(text));
    Node* button = nextDialogueButton->node;
    button->SetActive(true);
    button->SetScale(0.5f);
    button->Get<Group>()->alpha = 0.5f;
    Tweens::To(button, Scale, 1, 0.3f);
    Tweens::To(button->Get<Group>(), Alpha, 1, 0.3f);
}

void EasterEggsDialogue::OnNextDailogueButtonClick()
{
    if (isOver) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::EasterEggs_Eggs_Be_Click, Egg().Id());
    if (!shake.Running()) shake = AnimMgr::PlayShakeAnimation(animationTran, 0.3f, 0.7f);
    if (int32_t next = EasterEggsModel::NextLine(Egg())) return ShowLine(next);
    isOver = true;
    nextDialogueButton->node->SetActive(false);
}

// Moves the bubble now and then, so that players notice it.
Routine EasterEggsDialogue::Wobble()
{
    while (true) {
        for (float angle : {15.0f, -7.5f, 7.5f, -0.5f, 0.0f}) {
            Tweens::To(animationTran, Rotation, angle, 0.3f);
            co_await Seconds(0.3);
        }
        co_await Seconds(float(engine::Random::Shared().Int(3, 5)));
    }
}

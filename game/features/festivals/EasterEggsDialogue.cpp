#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/Speciality.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/TapResponse.h"
#include "game/presentation/AnimMgr.h"

// The speech bubble over a talking egg of the egg hunt. Each tap shows the egg's next line; the tap after the last line
// asks for its present. Then the egg is silent until the island is built again.
class EasterEggsDialogue : public Speciality {
public:
    void Created() override { nextDialogueButton->node->GetOrAdd<Group>(); }
    void OnTake() override;
    void Enabled() override;
    void LateUpdate() override;
    void Tapped() override;

    void OnNextDailogueButtonClick();

    Label* FIELD(context);
    Button* FIELD(nextDialogueButton);
    Node* FIELD(animationTran);

private:
    MapObject& Egg() const { return *node->Parent()->Get<MapObject>(); }
    void ShowLine(int32_t text);
    void ShakeBubble();
    Routine WobbleBubble();

    Tween shake;
    RoutineHandle wobble;
    bool isOver = false;  // the egg's present has been asked for
};
COMPONENT(EasterEggsDialogue)

void EasterEggsDialogue::OnTake()
{
    nextDialogueButton->click.Add(this, &EasterEggsDialogue::OnNextDailogueButtonClick);
}

// An egg that has talked before goes on with its latest line.
void EasterEggsDialogue::Enabled()
{
    isOver = false;
    context->SetText("……");
    nextDialogueButton->node->SetActive(true);
    if (int32_t line = EasterEggsModel::CurrentLine(Egg())) ShowLine(line);
    wobble = Run(WobbleBubble());
}

void EasterEggsDialogue::LateUpdate()
{
    constexpr float unit = 0.01f;  // world units per canvas unit
    node->SetScale(CameraGestureMgr::Instance()->SignScale() / unit);
}

void EasterEggsDialogue::ShowLine(int32_t text)
{
    context->SetText(text);
    Node* button = nextDialogueButton->node;
    button->SetScale(0.5f);
    button->Get<Group>()->alpha = 0.5f;
    Tweens::To(button, Scale, 1, 0.3f);
    Tweens::To(button->Get<Group>(), Alpha, 1, 0.3f);
}

void EasterEggsDialogue::Tapped()
{
    if (isOver) return TapResponse::ClickOrdinary(Egg());
    Debug::Log("此次点击为对话，暂时不可产出物品！！！");
    OnNextDailogueButtonClick();
}

void EasterEggsDialogue::OnNextDailogueButtonClick()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::EasterEggs_Eggs_Be_Click, Egg().Id());
    ShakeBubble();
    if (int32_t next = EasterEggsModel::AdvanceLine(Egg())) return ShowLine(next);
    isOver = true;
    nextDialogueButton->node->SetActive(false);
}

// The bubble begins to wobble anew when it has been shaken.
void EasterEggsDialogue::ShakeBubble()
{
    if (shake.Running()) return;
    wobble.Stop();
    Tweens::Kill(animationTran);
    animationTran->SetAngles({});
    shake = AnimMgr::PlayShakeAnimation(animationTran, 0.3f, 0.7f);
    shake.OnComplete(this, [this] { wobble = Run(WobbleBubble()); });
}

// Moves the bubble now and then, so that players notice it.
Routine EasterEggsDialogue::WobbleBubble()
{
    // The egg may have returned to its pool in the middle of a movement.
    animationTran->SetPosition({0, 0.46f, 0});
    animationTran->SetAngles({});
    while (true) {
        for (Vec3 angles :
             {Vec3(0, -15, 0), Vec3(0, 0, 15), Vec3(0, 0, -7.5f), Vec3(0, 0, 7.5f), Vec3(0, 0, -0.5f), Vec3()}) {
            Tweens::To(animationTran, Rotation, angles, 0.3f);
            co_await Seconds(0.3);
        }
        co_await Seconds(float(engine::Random::Shared().Int(3, 5)));
    }
}

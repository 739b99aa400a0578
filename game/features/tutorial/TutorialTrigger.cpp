#include "game/features/tutorial/TutorialTrigger.h"

#include "game/core/Debug.h"
#include "game/features/tutorial/TutorialUIDataEditor.h"

// Lets a button in a panel lead to the next or previous step of the tutorial, or hide the step for now.
//     btn lineUpButton 0 0 90 90 class=TutorialButtonEvent intervalId=15 index=14110
class TutorialButtonEvent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    int32_t intervalId = 0, index = 0;
    bool isBack = false, isLater = false;
};
FIELDS(TutorialButtonEvent, Component, intervalId, index, isBack, isLater)

void TutorialButtonEvent::Created()
{
    node->Get<Button>()->click.Add(this, [this] {
        auto section = TutorialSection(intervalId);
        if (TutorialModel::IsTutorialComplete(section)) return;
        if (isLater) return TutorialModel::HideCurrentStep(section);
        isBack ? TutorialModel::PreviousStep(section, index) : TutorialModel::NextStep(section, index);
    });
}

FIELDS(TutorialTrigger, Component, intervalId, index, responseTime, action, whetherGoStep)

void TutorialTrigger::Created()
{
    TutorialUIDataEditor::Event_GuideFeedback().Add(this, &TutorialTrigger::TutorialEnter);
}

void TutorialTrigger::TutorialEnter(TutorialSection section, int32_t id)
{
    if (!IsActive() || section != TutorialSection(intervalId) || id != index || timing < responseTime) return;
    if (whetherGoStep) timing = 0;
    if (action.empty()) {
        Debug::LogFormat("TutorialSection:{0}  _id:{1} 未挂载响应方法", TutorialModel::NameOf(section), id);
    } else if (!engine::ActionName::Run(node, action)) {
        return Debug::Log("挂载的名字丢失了" + action);
    }
    if (whetherGoStep) TutorialModel::NextStep(section, id);
}

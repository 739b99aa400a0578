#include "game/features/tutorial/TutorialTrigger.h"

#include "game/core/Debug.h"
#include "game/features/tutorial/TutorialUIDataEditor.h"

COMPONENT(TutorialTrigger)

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

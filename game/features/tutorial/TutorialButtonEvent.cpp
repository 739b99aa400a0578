#include "engine/Names.h"
#include "game/features/tutorial/TutorialModel.h"

// Lets a button in a panel lead to the next or previous step of the tutorial, or hide the step for now.
//     btn lineUpButton 0 0 90 90 class=TutorialButtonEvent intervalId=15 index=14110
class TutorialButtonEvent : public Component {
public:
    void Created() override;

    int32_t FIELD(intervalId) = 0, FIELD(index) = 0;
    bool FIELD(isBack) = false, FIELD(isLater) = false;
};
COMPONENT(TutorialButtonEvent)

void TutorialButtonEvent::Created()
{
    node->Get<Button>()->click.Add(this, [this] {
        auto section = TutorialSection(intervalId);
        if (TutorialModel::IsTutorialComplete(section)) return;
        if (isLater) return TutorialModel::HideCurrentStep(section);
        isBack ? TutorialModel::PreviousStep(section, index) : TutorialModel::NextStep(section, index);
    });
}

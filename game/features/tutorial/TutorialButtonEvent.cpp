#include "engine/Names.h"
#include "game/features/tutorial/TutorialModel.h"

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

#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/NoviceWelfareContent.h"
#include "game/ui/UIBase.h"

// The window with the welcome gifts for new players. It opens by itself when they reach a certain level.
class NoviceWelfareUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    NoviceWelfareContent* FIELD(content);
};
COMPONENT(NoviceWelfareUI)

void NoviceWelfareUI::OnCreate()
{
    content->savedToday = "{0}\n<color=#F4D466FF>{1}</color>{2}";
    CheckActivityModel::Event_LoadGameDataOver().Add(content, &NoviceWelfareContent::RefreshUI);
}

void NoviceWelfareUI::OnShow()
{
    UIBase::OnShow();
    content->RefreshUI();
}

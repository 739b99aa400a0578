#include "game/features/activities/NoviceWelfareUI.h"

#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/NoviceWelfareContent.h"

FIELDS(NoviceWelfareUI, UIBase, content)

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

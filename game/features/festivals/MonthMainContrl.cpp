#include "game/features/festivals/MonthMainContrl.h"

#include "game/core/SharedTexts.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/ui/SharedLooks.h"

COMPONENT(MonthMainContrl)

void MonthMainContrl::Created()
{
    activityButton->click.Add(this, [this] { Event_ActivityButtonClick.Raise(); });
    MonthlyActivityModel::Event_MonthlyActivityStatueChange().Add(this, [this](MonthlyActivityType changed, bool) {
        if (int32_t(changed) == type) RefreshLook();
    });
    RefreshLook();
    SetState(false);
}

void MonthMainContrl::Update()
{
    bool isVisible = UpdateActivityTime();
    if (isVisible != (canvasGroup->alpha > 0)) SetState(isVisible);
    if (!isVisible) return;
    int32_t waiting = MonthlyActivityModel::Find(MonthlyActivityType(type))->redMount;
    redImage->node->SetActive(waiting > 0);
    if (waiting > 0) redText->SetText(engine::ToText(waiting));
}

bool MonthMainContrl::UpdateActivityTime()
{
    constexpr int32_t announced = 8 * 3600;  // seconds before the festival begins
    const MonthlyActivityBaseData* festival = MonthlyActivityModel::Find(MonthlyActivityType(type));
    if (!festival) return false;
    int32_t wait = festival->GetWaitRemainTime();
    bool isOn = MonthlyActivityModel::GetState(MonthlyActivityType(type));
    bool isSoon = wait > 0 && wait <= announced && !MonthlyActivityModel::IsLoading();
    if (!isOn && !isSoon) return festival->requesting;
    remainTimeText->SetText(SharedTexts::GetMajorTimeStr(isOn ? festival->GetRemainTime() : wait));
    return true;
}

void MonthMainContrl::SetState(bool isVisible)
{
    canvasGroup->alpha = isVisible ? 1 : 0;
    canvasGroup->blocksTouches = isVisible;
    if (isVisible) node->SetLast();
}

void MonthMainContrl::RefreshLook()
{
    bool isOn = MonthlyActivityModel::GetState(MonthlyActivityType(type));
    remainTimeText->SetColor(isOn ? Color(1, 0.796f, 0) : Color(0.949f, 0.953f, 0.894f));
    // Finds the sprite by its name again, because it changes with the month.
    majorFestivalsIcon->sprite = Sprites::Get(majorFestivalsIcon->sprite->name);
    majorFestivalsIcon->look = isOn ? nullptr : SharedLooks::GetGreyMaterial();
}

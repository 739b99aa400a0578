#pragma once
#include "engine/Names.h"
#include "engine/scene/BindableComponent.h"

// A festival's button on the main screen. It is shown from eight hours before the festival begins until it ends.
class MonthMainContrl : public engine::BindableComponent {
public:
    void Created() override;
    void Update() override;

    Event<> Event_ActivityButtonClick;

    Button* FIELD(activityButton);
    Label *FIELD(remainTimeText), *FIELD(redText);
    Image *FIELD(majorFestivalsIcon), *FIELD(redImage);
    Group* FIELD(canvasGroup);
    int32_t FIELD(type) = 0;  // a MonthlyActivityType

private:
    bool UpdateActivityTime();  // returns whether the button has to be shown
    void SetState(bool isVisible);
    void RefreshLook();
};

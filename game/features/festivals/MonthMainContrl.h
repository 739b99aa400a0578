#pragma once
#include "engine/Names.h"
#include "engine/scene/BindableComponent.h"

// A festival's button on the main screen. It is shown from eight hours before the festival begins until it ends.
class MonthMainContrl : public engine::BindableComponent {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    Event<> Event_ActivityButtonClick;

    Button* activityButton = nullptr;
    Label *remainTimeText = nullptr, *redText = nullptr;
    Image *majorFestivalsIcon = nullptr, *redImage = nullptr;
    Group* canvasGroup = nullptr;
    int32_t type = 0;  // a MonthlyActivityType

private:
    bool UpdateActivityTime();  // returns whether the button has to be shown
    void SetState(bool isVisible);
    void RefreshLook();
};

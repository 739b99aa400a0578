#pragma once
#include "engine/Names.h"

class CommonItemFrame;
struct DailyCheckGameData;

// A day in the check-in calendar. Places before the calendar's first day have no data and are hidden.
class DailyCheckItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(std::shared_ptr<const DailyCheckGameData> day);
    const DailyCheckGameData* Data() const { return data.get(); }

    Event<int32_t> Event_OnItemButtonClick;  // with the id of the day's reward

    Button* itemButton = nullptr;
    CommonItemFrame* itemFrame = nullptr;
    Image* itemImage = nullptr;
    Label* itemCount = nullptr;
    Node* doubleBg = nullptr;         // shown on weekend days
    Node* canReceiveImage = nullptr;  // marks today
    Node* receivedBG = nullptr;
    Image* receivedIcon = nullptr;

private:
    std::shared_ptr<const DailyCheckGameData> data;
};

#pragma once
#include "engine/Names.h"

class CommonItemFrame;
struct DailyCheckGameData;

// A day in the check-in calendar. Places before the calendar's first day have no data and are hidden.
class DailyCheckItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void SetData(std::shared_ptr<const DailyCheckGameData> day);
    const DailyCheckGameData* Data() const { return data.get(); }

    Event<int32_t> Event_OnItemButtonClick;  // with the id of the day's reward

    Button* FIELD(itemButton);
    CommonItemFrame* FIELD(itemFrame);
    Image* FIELD(itemImage);
    Label* FIELD(itemCount);
    Node* FIELD(doubleBg);         // shown on weekend days
    Node* FIELD(canReceiveImage);  // marks today
    Node* FIELD(receivedBG);
    Image* FIELD(receivedIcon);

private:
    std::shared_ptr<const DailyCheckGameData> data;
};

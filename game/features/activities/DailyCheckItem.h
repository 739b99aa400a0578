#pragma once
#include "engine/Names.h"

class CommonItemFrame;
struct DailyCheckGameData;

// A day of the check-in calendar. Those before the calendar begins have no data and stay empty.
class DailyCheckItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(std::shared_ptr<const DailyCheckGameData> day);
    const DailyCheckGameData* Data() const { return data.get(); }

    Event<int32_t> Event_OnItemButtonClick;  // with the id of what the day gives

    Button* itemButton = nullptr;
    CommonItemFrame* itemFrame = nullptr;
    Image* itemImage = nullptr;
    Label* itemCount = nullptr;
    Node* doubleBg = nullptr;         // at weekends
    Node* canReceiveImage = nullptr;  // today
    Node* receivedBG = nullptr;
    Image* receivedIcon = nullptr;

private:
    std::shared_ptr<const DailyCheckGameData> data;
};

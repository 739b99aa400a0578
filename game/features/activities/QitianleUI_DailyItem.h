#pragma once
#include "engine/Names.h"

// A day in the window of the seven-day event. A day that has not begun yet shows a lock.
class QitianleUI_DailyItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show(int32_t day);

    Event<int32_t> Event_ItemBeSeletct;  // with the day

private:
    void RefreshRedPoint();

    Button* itemButton = nullptr;
    Image* bgImage = nullptr;
    Label* dailyText = nullptr;
    Node *lockMarker = nullptr, *selectMarker = nullptr, *redPoint = nullptr;
    int32_t day = 0;
};

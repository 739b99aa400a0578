#pragma once
#include "engine/Names.h"

// A day of the seven-day event. Those that have not begun yet show a lock.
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

#pragma once
#include "engine/Names.h"

class CommonItemFrame;

// A day of the check-in calendar.
class DailyCheckItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;

    Button* itemButton = nullptr;
    CommonItemFrame* itemFrame = nullptr;
    Image* itemImage = nullptr;
    Label* itemCount = nullptr;
    Node* doubleBg = nullptr;         // at weekends
    Node* canReceiveImage = nullptr;  // today
    Node* receivedBG = nullptr;
    Image* receivedIcon = nullptr;
};

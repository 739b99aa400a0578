#pragma once
#include "engine/Names.h"

class EventTriggerListener;

// What a step of rewards will hold, over its place on the bar. A touch anywhere else closes it.
class PlunderDailyRewardShowItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    // Pictures that are left out are not shown; the count neither, for 0.
    void Show(float place, std::string_view first, std::string_view second, std::string_view object, int32_t count);

private:
    EventTriggerListener* closeArea = nullptr;
    Image* showImage1 = nullptr;
    Image* showImage2 = nullptr;
    Image* mapObjectImage = nullptr;
    Label* countText = nullptr;
};

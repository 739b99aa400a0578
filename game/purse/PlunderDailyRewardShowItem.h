#pragma once
#include "engine/Names.h"

// The balloon over a step of a progress bar that shows the reward. A touch beside the balloon closes it, and still
// reaches what lies there.
class PlunderDailyRewardShowItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    // Pictures without a name are not shown, and neither is a count of 0.
    void Show(float place, std::string_view first, std::string_view second, std::string_view object, int32_t count);

private:
    Image* showImage1 = nullptr;
    Image* showImage2 = nullptr;
    Image* mapObjectImage = nullptr;
    Label* countText = nullptr;
};

#pragma once
#include "engine/Names.h"

// The balloon over a step of a progress bar that shows the reward. A touch beside the balloon closes it, and still
// reaches what lies there.
class PlunderDailyRewardShowItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    struct Content {
        std::string sprite;
        int32_t count;  // if 0, the picture is not shown either
    };
    void Show(float place, const Content& first, const Content& second = {}, const Content& object = {});

private:
    Image* showImage1 = nullptr;
    Image* showImage2 = nullptr;
    Image* mapObjectImage = nullptr;
    Label *countText = nullptr, *secondCount = nullptr, *objectCount = nullptr;
};

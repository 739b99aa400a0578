#pragma once
#include "engine/Names.h"

// The balloon over a step of a progress bar that shows the reward. A touch beside the balloon closes it, and still
// reaches what lies there.
class PlunderDailyRewardShowItem : public Component {
public:
    void Created() override;

    struct Content {
        std::string sprite;
        int32_t count;  // if 0, the picture is not shown either
    };
    void Show(float place, const Content& first, const Content& second = {}, const Content& object = {});

private:
    Image* FIELD(showImage1);
    Image* FIELD(showImage2);
    Image* FIELD(mapObjectImage);
    Label *FIELD(countText), *FIELD(secondCount), *FIELD(objectCount);
};

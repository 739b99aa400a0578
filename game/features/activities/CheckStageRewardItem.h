#pragma once
#include "engine/Names.h"
#include "game/purse/CommonRewardData.h"

// The reward in the preview of a stage.
class CheckStageRewardItem : public Component {
public:
    void SetData(const CommonRewardData& reward);

    Group* FIELD(canvas);
    Image* FIELD(itemImage);
    Label* FIELD(itemCount);
    Image* FIELD(whiteImage);
};

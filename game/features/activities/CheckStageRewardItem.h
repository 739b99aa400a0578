#pragma once
#include "engine/Names.h"
#include "game/purse/CommonRewardData.h"

// The reward in the preview of a stage.
class CheckStageRewardItem : public Component {
public:
    void Bind(Binder& binder) override;

    void SetData(const CommonRewardData& reward);

    Group* canvas = nullptr;
    Image* itemImage = nullptr;
    Label* itemCount = nullptr;
    Image* whiteImage = nullptr;
};

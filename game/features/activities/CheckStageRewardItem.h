#pragma once
#include "engine/Names.h"

// One of the things that a number of check-ins brings.
class CheckStageRewardItem : public Component {
public:
    void Bind(Binder& binder) override;

    Group* canvas = nullptr;
    Image* itemImage = nullptr;
    Label* itemCount = nullptr;
    Image* whiteImage = nullptr;  // flashes as it appears
};

#pragma once
#include <string>

#include "engine/Names.h"

// The damage of one hit, a number that jumps up over the target. AnimMgr::PlayFightingTipAnimation takes tips from
// their pool and colours them.
class FightingTip : public Component {
public:
    void StartPLay(std::string des);  // the tip returns to the pool by itself

    Label* FIELD(text);
};

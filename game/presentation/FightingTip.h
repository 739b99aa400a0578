#pragma once
#include <string>

#include "engine/Names.h"

// The damage of one hit, which jumps up over whatever was hit. AnimMgr takes it from its pool and colours it.
class FightingTip : public Component {
public:
    void StartPLay(std::string des);  // and back into the pool

    void Bind(Binder& binder) override;
    Label* text = nullptr;
};

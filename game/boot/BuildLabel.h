#pragma once
#include "game/ui/UIBase.h"

// Says in a corner of the title who plays and what was built when: the first thing that support asks for.
class BuildLabel : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;

private:
    void Show(int32_t user);
};

#pragma once
#include "game/ui/UIBase.h"

// The label in a corner of the title screen: the player's id, the version and the time of the build. Support asks
// players for these first.
class BuildLabel : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;

private:
    void Show(int32_t user);

    bool showsEdition = false;  // adds 1 for the international edition, 0 for the Chinese one
};

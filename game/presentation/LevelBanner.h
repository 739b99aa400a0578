#pragma once
#include "engine/Names.h"

// Comes down when the player has reached a level, and says what is new there.
class LevelBanner : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void Show(int32_t level);

    Label *levelText = nullptr, *newsText = nullptr;
    Tween coming;
};

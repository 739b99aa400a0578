#pragma once
#include "engine/Names.h"

// Comes down when the player has reached a level, and says what is new there; and with the name of each dragon of a
// kind that has never lived here.
class LevelBanner : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void Show(const std::string& title, const std::string& more, const std::string& picture);

    Label *levelText = nullptr, *newsText = nullptr;
    Image* star = nullptr;
    Tween coming;
};

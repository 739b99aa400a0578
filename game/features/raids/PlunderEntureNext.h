#pragma once
#include "engine/Names.h"

// Tells a player on a winning streak who looks for another opponent that a victory over this one would bring extra
// trophies for the streak.
class PlunderEntureNext : public Component {
public:
    void Created() override;

    // stays: the player has chosen to stay with this opponent.
    void Init(const std::string& gain, std::function<void(bool stays)> closed);

private:
    Node* FIELD(background);
    Label* FIELD(scoreText);
    Button *FIELD(returnButton), *FIELD(oKButton);
    std::function<void(bool stays)> closed;
};

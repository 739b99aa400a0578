#pragma once
#include "engine/Names.h"

// Welcomes the player to the alliance that he has just founded or joined.
class JoinLeagueAnimationPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI(const std::string& content);

private:
    Label* contentText = nullptr;
    Button* confirmButton = nullptr;
};

#pragma once
#include "engine/Names.h"

// Tries how a menu leads to its pages and back before there is a game behind them: ./play --panel CeShi
class CeShi : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void initUI();  // hides all
    void EnterMianUI();
    void ShowPage(size_t page);

    Button *enterGameButton = nullptr, *setButton = nullptr, *vioceButton = nullptr;
    std::vector<Node*> threeGame;  // the pages of these buttons
    std::vector<Button*> threeBackButton;
};

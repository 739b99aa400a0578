#pragma once
#include "engine/Names.h"

// A trial of a menu that leads to three pages and back, without a game behind them: ./play --panel CeShi
class CeShi : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void initUI();  // hides all buttons and pages
    void EnterMianUI();
    void ShowPage(size_t page);

    Button *enterGameButton = nullptr, *setButton = nullptr, *vioceButton = nullptr;
    std::vector<Node*> threeGame;  // the pages of these buttons
    std::vector<Button*> threeBackButton;
};

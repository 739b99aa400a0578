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
FIELDS(CeShi, Component, enterGameButton, setButton, vioceButton, threeGame, threeBackButton)

void CeShi::Created()
{
    enterGameButton->click.Add(this, [this] { ShowPage(0); });
    setButton->click.Add(this, [this] { ShowPage(1); });
    vioceButton->click.Add(this, [this] { ShowPage(2); });
    for (Button* back : threeBackButton) back->click.Add(this, &CeShi::EnterMianUI);
    EnterMianUI();
}

void CeShi::initUI()
{
    for (Button* button : {enterGameButton, setButton, vioceButton}) button->node->SetActive(false);
    for (Node* page : threeGame) page->SetActive(false);
}

void CeShi::EnterMianUI()
{
    initUI();
    for (Button* button : {enterGameButton, setButton, vioceButton}) button->node->SetActive(true);
}

void CeShi::ShowPage(size_t page)
{
    initUI();
    threeGame.at(page)->SetActive(true);
}

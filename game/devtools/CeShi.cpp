#include "engine/Names.h"

// A trial of a menu that leads to three pages and back, without a game behind them: ./play --panel CeShi
class CeShi : public Component {
public:
    void Created() override;

private:
    void initUI();  // hides all buttons and pages
    void EnterMianUI();
    void ShowPage(size_t page);

    Button *FIELD(enterGameButton), *FIELD(setButton), *FIELD(vioceButton);
    std::vector<Node*> FIELD(threeGame);  // the pages of these buttons
    std::vector<Button*> FIELD(threeBackButton);
};
COMPONENT(CeShi)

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

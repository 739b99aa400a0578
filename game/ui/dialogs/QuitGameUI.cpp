#include "engine/desktop/Device.h"
#include "game/ui/UIBase.h"

// Asks whether to quit the game. Escape opens and closes this panel.
class QuitGameUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    Button* yesButton = nullptr;
};
FIELDS(QuitGameUI, UIBase, yesButton)

void QuitGameUI::OnCreate()
{
    yesButton->click.Add(this, [this] {
        engine::Device::Quit();
        Hide();
    });
}

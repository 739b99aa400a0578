#include "engine/desktop/Device.h"
#include "game/ui/UIBase.h"

// Asks whether to quit the game. Escape opens and closes this panel.
class QuitGameUI : public UIBase {
public:
    void OnCreate() override;

private:
    Button* FIELD(yesButton);
};
COMPONENT(QuitGameUI)

void QuitGameUI::OnCreate()
{
    yesButton->click.Add(this, [this] {
        engine::Device::Quit();
        Hide();
    });
}

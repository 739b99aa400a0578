#include "game/ui/UIBase.h"

// Two lines of advice for new players.
class DescriptionWindowUI : public UIBase {
public:
    void OnCreate() override;
    void OnHide() override {}

    Event<> Event_OnOkButtonClick;

private:
    Button* FIELD(okButton);
};
COMPONENT(DescriptionWindowUI)

void DescriptionWindowUI::OnCreate()
{
    okButton->click.Add(this, [this] {
        Event_OnOkButtonClick.Raise();
        ShrinkAway();
    });
}

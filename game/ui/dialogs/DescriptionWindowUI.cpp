#include "game/ui/UIBase.h"

// Two lines of advice for new players.
class DescriptionWindowUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnHide() override {}

    Event<> Event_OnOkButtonClick;

private:
    Button* okButton = nullptr;
};
FIELDS(DescriptionWindowUI, UIBase, okButton)

void DescriptionWindowUI::OnCreate()
{
    okButton->click.Add(this, [this] {
        Event_OnOkButtonClick.Raise();
        ShrinkAway();
    });
}

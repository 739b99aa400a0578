#pragma once
#include "engine/Names.h"

// An on/off switch with a sliding knob.
class SwitchButton : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    Event<bool> Event_OnClick;  // with the new state, after a click only

    bool IsOn() const { return isOn; }
    void SetIsOn(bool on);
    void SetText(const std::string& nameString, const std::string& onString, const std::string& offString);

    Label* nameText = nullptr;
    Label* onText = nullptr;
    Label* offText = nullptr;
    Button* switchButton = nullptr;
    Image* handlerImage = nullptr;
    Image* bgImage = nullptr;
    bool initOn = false;

private:
    bool isOn = false;
};

#pragma once
#include "engine/Names.h"

// An on/off switch with a sliding knob.
class SwitchButton : public Component {
public:
    void Created() override;

    Event<bool> Event_OnClick;  // with the new state, after a click only

    bool IsOn() const { return isOn; }
    void SetIsOn(bool on);
    void SetText(const std::string& nameString, const std::string& onString, const std::string& offString);

    Label* FIELD(nameText);
    Label* FIELD(onText);
    Label* FIELD(offText);
    Button* FIELD(switchButton);
    Image* FIELD(handlerImage);
    Image* FIELD(bgImage);
    bool FIELD(initOn) = false;

private:
    bool isOn = false;
};

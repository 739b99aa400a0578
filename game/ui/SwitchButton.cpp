#include "game/ui/SwitchButton.h"

#include "engine/scene/Area.h"

COMPONENT(SwitchButton)

namespace {

struct Side {
    float knob;  // the x position of the knob
    Color track, handle, word;
};
constexpr Side whenOn{95, Color::Hex(0x3B4B22), Color::Hex(0x86A15C), Color::Hex(0xB3DD5A)};
constexpr Side whenOff{153, Color::Hex(0x7D5728), Color::Hex(0xBCA485), Color::Hex(0xDCCFB8)};
constexpr float SWITCH_MOVE_TIME = 0.05f;

}  // namespace

void SwitchButton::Created()
{
    switchButton->click.Add(this, [this] {
        SetIsOn(!isOn);
        Event_OnClick.Raise(isOn);
    });
    SetIsOn(initOn);
}

void SwitchButton::SetIsOn(bool to)
{
    isOn = to;
    const Side& side = isOn ? whenOn : whenOff;
    Tweens::Kill(handlerImage->node);
    Tweens::To(handlerImage->node, Anchored.x, side.knob, SWITCH_MOVE_TIME);
    bgImage->SetColor(side.track);
    handlerImage->SetColor(side.handle);
    onText->SetColor(side.word);
}

void SwitchButton::SetText(const std::string& nameString, const std::string& onString, const std::string& offString)
{
    nameText->SetText(nameString);
    onText->SetText(onString);
    offText->SetText(offString);
}

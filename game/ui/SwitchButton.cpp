#include "game/ui/SwitchButton.h"

#include "engine/scene/Area.h"

FIELDS(SwitchButton, Component, nameText, onText, offText, switchButton, handlerImage, bgImage, initOn)

namespace {

struct Side {
    float knob;  // the x position of the knob
    Color track, handle, word;
};
constexpr Side whenOn{153, Color::Hex(0x7CC84A), Color::Hex(0xFFF5E0), Color::Hex(0xFFFFFF)};
constexpr Side whenOff{95, Color::Hex(0xB5A48F), Color::Hex(0xFFEBC8), Color::Hex(0xE8DCCB)};
constexpr float moveTime = 0.05f;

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
    Tweens::To(handlerImage->node, Anchored.x, side.knob, moveTime);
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

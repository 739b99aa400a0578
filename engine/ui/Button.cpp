#include "engine/ui/Button.h"

#include "engine/core/Time.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Area.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Group.h"

namespace engine {

COMPONENT(Button)

void Button::Created()
{
    if (!node->Get<Graphic>()) node->Add<Catcher>();  // its whole rectangle can be clicked, whatever is drawn there
}

void Button::Disabled()
{
    motion.Kill();
    SetSize(1);
}

bool Button::Takes(Pointer::Kind kind) const
{
    return kind == Pointer::Kind::Down || kind == Pointer::Kind::Up || kind == Pointer::Kind::Click;
}

void Button::OnPointer(const Pointer& pointer)
{
    if (pointer.kind == Pointer::Kind::Up) return Release();  // also if the button was switched off meanwhile
    const bool isOn = interactable && Group::Over(*node).interactable;
    const bool isPress = pointer.kind == Pointer::Kind::Down;
    if (isPress) ignoredPress = isOn && Time::RealTime() >= restsUntil ? -1 : pointer.pressedWhen;
    if (!isOn) return;
    if (isPress) return Press();
    if (pointer.pressedWhen != ignoredPress) Click();
}

void Button::Click()
{
    if (Time::RealTime() < restsUntil) return;
    Rest();
    Ref<Button> alive = this;
    Event_Clicked().Raise(*this);
    if (!alive) return;
    if (!action.empty()) ActionName::Run(node, action);
    if (alive) click.Raise();
}

bool Button::IsWithinReach() const
{
    return interactable && Group::Over(*node).interactable && Pointers::CanHit(*node);
}

void Button::Rest(float seconds) { restsUntil = std::max(restsUntil, Time::RealTime() + double(seconds)); }

// ---- the button shrinks while it is pressed

void Button::Press()
{
    if (node->Scale() != unpressedScale * size) {  // first press, or a panel has scaled the button since
        unpressedScale = node->Scale();
        size = 1;
    }
    Resize(0.95f, 0.08f);
}

void Button::Release()
{
    Resize(1, 0.15f).Ease(Ease::OutBack);
    SetSize(1);  // until the next frame, because a click at the rim would miss the smaller button
}

Tween Button::Resize(float to, float seconds)
{
    motion.Kill();
    motion = Tweens::Value(
                 this, [from = size] { return from; }, [this](float now) { SetSize(now); }, to, seconds)
                 .RealTime();
    return motion;
}

void Button::SetSize(float to)
{
    // A panel may unfold the button or let it breathe meanwhile. Then the panel decides on the scale.
    if (node->Scale() != unpressedScale * size) return;
    size = to;
    node->SetScale(unpressedScale * size);
}

}  // namespace engine

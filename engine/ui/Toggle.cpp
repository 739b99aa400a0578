#include "engine/ui/Toggle.h"

#include "engine/ui/Graphic.h"

namespace engine {

COMPONENT(Toggle)
COMPONENT(ToggleGroup)

void Toggle::Created()
{
    if (!node->Get<Graphic>()) node->Add<Catcher>();
    Show();
}

// When a template has switched on several toggles of a group, only the first one stays on.
void Toggle::Enabled()
{
    auto* group = node->GetAbove<ToggleGroup>();
    if (chosen && group && group->Chosen() != this) Choose(false);
}

void Toggle::Show()
{
    if (Node* on = node->Find("On")) on->SetActive(chosen);
    if (Node* off = node->Find("Off")) off->SetActive(!chosen);
}

void Toggle::Choose(bool on)
{
    if (chosen == on) return;
    Toggle* before = nullptr;
    if (auto* group = node->GetAbove<ToggleGroup>(); group && on) before = group->Chosen();
    chosen = on;
    Show();
    if (before) before->Choose(false);
    changed.Raise(on);
}

// Only Click has an effect. Down is taken so that no button above the toggle reacts to it.
bool Toggle::Takes(Pointer::Kind kind) const { return kind == Pointer::Kind::Click || kind == Pointer::Kind::Down; }

void Toggle::OnPointer(const Pointer& pointer)
{
    if (pointer.kind != Pointer::Kind::Click || !interactable) return;
    auto* group = node->GetAbove<ToggleGroup>();
    if (chosen && group && !group->allowNone) return;
    Choose(!chosen);
}

Toggle* ToggleGroup::Chosen() const
{
    for (Toggle* toggle : node->GetAllWithin<Toggle>()) {
        if (toggle->IsChosen()) return toggle;
    }
    return nullptr;
}

}  // namespace engine

#include "engine/ui/Slider.h"

#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

namespace engine {

FIELDS(Slider, Component, value, interactable, fillColor, fill)

void Slider::Created()
{
    if (!fill) {
        // The look of all bars: a dark groove with a bright filling.
        auto* back = node->GetOrAdd<Image>();
        if (!back->sprite) back->sprite = Sprites::Find("bar_back");
        Node* filling = node->AddChild("Fill");
        filling->SetFirst();  // below what the template wrote on the bar
        filling->MakeArea().SetAnchors({0, 0}, {1, 1});
        filling->area->SetOffsets({5, 6}, {-5, -5});
        fill = filling->Add<Image>();
        fill->sprite = Sprites::Find("bar_fill");
        fill->SetColor(fillColor);
        fill->catches = false;
    }
    Show();
}

void Slider::SetValue(float to)
{
    to = Clamp01(to);
    if (to == value) return;
    value = to;
    Show();
    changed.Raise(to);
}

// A filled picture is cut, any other becomes shorter.
void Slider::Show()
{
    if (!fill) return;
    if (fill->fill != Image::Fill::None) {
        fill->amount = value;
        return;
    }
    Area& area = *fill->node->area;
    Vec2 min = area.OffsetMin(), max = area.OffsetMax();
    area.SetAnchors({0, 0}, {value, 1});
    area.SetOffsets(min, max);
    fill->node->SetActive(value > 0);
}

bool Slider::Takes(Pointer::Kind kind) const
{
    return interactable && (kind == Pointer::Kind::Down || kind == Pointer::Kind::BeginDrag ||
                            kind == Pointer::Kind::Drag || kind == Pointer::Kind::EndDrag);
}

void Slider::OnPointer(const Pointer& pointer)
{
    Rect box = node->area->Local();
    Vec2 at = node->ToLocal(pointer.camera->ScreenToWorld(pointer.place)).XY();
    if (box.width > 0) SetValue((at.x - box.x) / box.width);
}

}  // namespace engine

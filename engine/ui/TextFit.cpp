#include "engine/ui/TextFit.h"

#include "engine/scene/Area.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"

namespace engine {

FIELDS(TextFit, Component)

void TextFit::Created() { node->area->SetPivot({0.5f, 1}, Area::Keep::Place); }

void TextFit::LateUpdate()
{
    const auto* label = node->Get<Label>();
    if (!label || label->Text() == fitted) return;
    fitted = label->Text();
    Area& area = *node->area;
    area.SetSize({area.Size().x, label->PreferredSize().y});
    const Area* view = node->Parent()->area;
    if (view) area.SetAnchored({area.Anchored().x, view->Size().y / 2});
}

}  // namespace engine

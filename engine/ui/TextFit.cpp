#include "engine/ui/TextFit.h"

#include "engine/scene/Area.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

namespace engine {

COMPONENT(TextFit)

// Anchors the text at the upper edge of its view, because a view moves content that is shorter than the view back to
// its anchor.
void TextFit::Created()
{
    node->area->SetPivot({0.5f, 1}, Area::Keep::Place);
    node->area->SetAnchors({0.5f, 1}, {0.5f, 1}, Area::Keep::Place);
}

void TextFit::LateUpdate()
{
    const auto* label = node->Get<Label>();
    if (!label || label->Text() == fittedText) return;
    fittedText = label->Text();
    Area& area = *node->area;
    area.SetSize({area.Size().x, label->PreferredSize().y});
    area.SetAnchored({area.Anchored().x, 0});
    if (auto* view = node->GetAbove<ScrollView>()) view->Stop();
}

}  // namespace engine

#include "game/presentation/RendererCullCollector.h"

#include "game/presentation/RendererCull.h"

FIELDS(RendererCullCollector, Component)

void RendererCullCollector::Enabled()
{
    for (auto* drawing : node->GetAllWithin<engine::Drawing>()) RendererCull::RegisterRenderer(drawing);
}

#include "engine/Names.h"
#include "game/presentation/RendererCull.h"

// For the node above a group of decorations: registers all their drawings with RendererCull each time the group is
// shown.
class RendererCullCollector : public Component {
public:
    void Enabled() override;
};
COMPONENT(RendererCullCollector)

void RendererCullCollector::Enabled()
{
    for (auto* drawing : node->GetAllWithin<engine::Drawing>()) RendererCull::RegisterRenderer(drawing);
}

#include "game/presentation/RendererCullCollector.h"

#include "engine/motion/Particles.h"
#include "game/presentation/RendererCull.h"

FIELDS(RendererCullCollector, Component)

void RendererCullCollector::Started()
{
    for (auto* drawing : node->GetAllWithin<engine::Drawing>()) {
        if (!dynamic_cast<engine::Particles*>(drawing)) RendererCull::RegisterRenderer(drawing);
    }
    Run(RegisterParticles());
}

// They are as large as what they have made, so they get this frame for it.
Routine RendererCullCollector::RegisterParticles()
{
    co_await engine::EndOfFrame();
    for (auto* particles : node->GetAllWithin<engine::Particles>()) RendererCull::RegisterRenderer(particles);
}

#include "game/presentation/RendererCull.h"

FIELDS(RendererCull, Component)

static PerGame<Ref<RendererCull>> instance;

void RendererCull::Created()
{
    instance() = this;
    rendererCamera = node->Get<Camera>();
}

void RendererCull::RegisterRenderer(engine::Drawing* drawing, Tween movement)
{
    drawing->node->SetActive(true);  // it may have returned to its pool while it was switched off
    if (!instance()) return;
    instance()->rendererList.push_back({drawing, movement});
    instance()->lit = {};
}

void RendererCull::LateUpdate()
{
    const Rect view = rendererCamera->Visible();
    if (lit.Contains(view.Min()) && lit.Contains(view.Max()) && lit.width < 4 * view.width) return;
    lit = Rect::Between(view.Min() - view.Size() / 2, view.Max() + view.Size() / 2);
    std::erase_if(rendererList, [](const Decoration& one) { return !one.drawing; });
    for (Decoration& one : rendererList) {
        const bool isLit = one.drawing->WorldBounds().Overlaps(lit);
        one.drawing->node->SetActive(isLit);
        isLit ? one.movement.Play() : one.movement.Pause();
    }
}

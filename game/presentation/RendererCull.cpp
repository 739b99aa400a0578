#include "game/presentation/RendererCull.h"

COMPONENT(RendererCull)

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
    instance()->checkedView = {};  // makes the next LateUpdate check all decorations
}

void RendererCull::LateUpdate()
{
    const Rect view = rendererCamera->Visible();
    if (checkedView.Contains(view.Min()) && checkedView.Contains(view.Max()) && checkedView.width < 4 * view.width)
        return;
    checkedView = Rect::Between(view.Min() - view.Size() / 2, view.Max() + view.Size() / 2);
    std::erase_if(rendererList, [](const Decoration& one) { return !one.drawing; });
    for (Decoration& one : rendererList) {
        const bool isNear = one.drawing->WorldBounds().Overlaps(checkedView);
        one.drawing->node->SetActive(isNear);
        isNear ? one.movement.Play() : one.movement.Pause();
    }
}

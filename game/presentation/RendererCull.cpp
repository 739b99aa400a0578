#include "game/presentation/RendererCull.h"

FIELDS(RendererCull, Component, capacity)

static PerGame<Ref<RendererCull>> instance;

void RendererCull::Created()
{
    instance() = this;
    rendererCamera = node->Get<Camera>();
    last = Look();
    rendererList.resize(size_t(std::max(capacity, 1)));
    rendererCamera->before.Add(this, [this](engine::Painter&) { Cull(); });
}

RendererCull::Sight RendererCull::Look() const
{
    const Node& eye = *rendererCamera->node;
    return {eye.WorldPosition(), rendererCamera->size, eye.WorldRotation(), rendererCamera->PixelSize()};
}

void RendererCull::RegisterRenderer(engine::Drawing* drawing)
{
    if (!instance()) return;
    RendererCull& self = *instance();
    auto& list = self.rendererList;
    while (self.firstFree < list.size() && list[self.firstFree]) self.firstFree++;
    if (self.firstFree == list.size()) {
        self.capacity *= 2;
        list.resize(size_t(self.capacity));
    }
    list[self.firstFree++] = drawing;
}

void RendererCull::Cull()
{
    constexpr float noticed = 0.01f;
    Sight now = Look(), before = std::exchange(last, now);
    if ((now.place - before.place).Length() <= noticed && std::abs(now.size - before.size) <= noticed &&
        now.rotation == before.rotation && now.screen == before.screen) {
        return;
    }
    Rect view = rendererCamera->Visible();
    for (size_t i = 0; i < rendererList.size(); i++) {
        if (const engine::Drawing* drawing = rendererList[i].Get()) {
            drawing->node->SetActive(drawing->WorldBounds().Overlaps(view));
        } else {
            firstFree = std::min(firstFree, i);
        }
    }
}

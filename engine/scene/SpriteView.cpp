#include "engine/scene/SpriteView.h"

#include "engine/scene/DrawOrder.h"

namespace engine {

COMPONENT(SpriteView)

void SpriteView::SetSprite(std::shared_ptr<const Sprite> to)
{
    if (sprite == to) return;
    sprite = std::move(to);
    DrawOrder::Rebuild();
}

void SpriteView::SetSize(Vec2 to)
{
    if (size == to) return;
    size = to;
    DrawOrder::Rebuild();
}

void SpriteView::SetFlip(bool x, bool y)
{
    flipX = x;
    flipY = y;
    DrawOrder::Rebuild();
}

Rect SpriteView::LocalBounds() const
{
    if (!sprite) return {};
    Vec2 own = sprite->Size(), pivot = sprite->pivot;
    Vec2 shown{size.x != 0 ? size.x : own.x, size.y != 0 ? size.y : own.y};
    if (flipX) pivot.x = 1 - pivot.x;
    if (flipY) pivot.y = 1 - pivot.y;
    return {-pivot.x * shown.x, -pivot.y * shown.y, shown.x, shown.y};
}

void SpriteView::Draw(Painter& painter)
{
    if (!sprite) return;
    // A negative width or height mirrors the picture.
    Rect part = sprite->region;
    if (flipX) part = {part.x + part.width, part.y, -part.width, part.height};
    if (flipY) part = {part.x, part.y + part.height, part.width, -part.height};
    Paint(painter, sprite->texture.get(), part, LocalBounds());
}

}  // namespace engine

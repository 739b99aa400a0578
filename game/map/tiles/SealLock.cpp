#include "game/map/tiles/SealLock.h"

#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SpriteView.h"

FIELDS(SealLock, MapObject, cover)

void SealLock::SetTileIndex(int32_t)
{
    engine::Random& random = engine::Random::Shared();
    cover->node->SetScale(random.Float(1.1f, 1.25f));
    cover->SetColor(cover->GetColor().WithAlpha(1));
    cover->flipX = random.Int(0, 2) == 0;
    constexpr float rest = 0.4f;  // above the cell's middle
    cover->node->SetPosition({0, rest});
    engine::Tweens::To(cover->node, engine::Position.y, rest + 0.1f, 4)
        .Ease(engine::Ease::InOutSine)
        .Loops(-1, engine::Loop::BackAndForth)
        .Delay(random.Float(0, 4));
}

void SealLock::Dissolve(std::function<void()> callback)
{
    constexpr float rising = 2.4f, fading = 0.25f;
    engine::Tweens::Kill(cover->node);
    engine::Tweens::To(cover->node, engine::Position.y, cover->node->Position().y + 0.8f, rising + fading)
        .Ease(engine::Ease::InQuad);
    engine::Tweens::To(cover, engine::Alpha, 0, fading).Delay(rising).OnComplete(this, std::move(callback));
}

#include "game/map/tiles/SealLock.h"

#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Fields.h"
#include "game/presentation/RendererCull.h"

FIELDS(SealLock, MapObject, cover)

void SealLock::SetTileIndex(int32_t)
{
    engine::Random& random = engine::Random::Shared();
    float size = random.Float(1.1f, 1.25f);
    cover->node->SetScale({random.Int(0, 2) == 0 ? -size : size, size, 1});
    constexpr float rest = 0.4f;  // height of the resting cloud above its node
    cover->node->SetPosition({0, rest});
    Tween breath = engine::Tweens::To(cover->node, engine::Position.y, rest + 0.1f, 4)
                       .Ease(engine::Ease::InOutSine)
                       .Loops(-1, engine::Loop::BackAndForth)
                       .Delay(random.Float(0, 4));
    RendererCull::RegisterRenderer(cover, breath);
}

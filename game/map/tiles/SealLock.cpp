#include "engine/core/Random.h"
#include "engine/Names.h"
#include "engine/scene/Drawing.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/RendererCull.h"

// The cloud over a locked cell.
class SealLock : public MapObject {
public:
    void SetTileIndex(int32_t tileIndex) override;

private:
    engine::Drawing* FIELD(cover);
};
COMPONENT(SealLock)

void SealLock::SetTileIndex(int32_t)
{
    engine::Random& random = engine::Random::Shared();
    float size = random.Float(1.1f, 1.25f);
    cover->node->SetScale({random.Int(0, 2) == 0 ? -size : size, size, 1});
    constexpr float rest = 0.4f;  // height of the resting cloud above its node
    cover->node->SetPosition({0, rest});
    Tween breath = Tweens::To(cover->node, Position.y, rest + 0.1f, 4)
                       .Ease(Ease::InOutSine)
                       .Loops(-1, Loop::BackAndForth)
                       .Delay(random.Float(0, 4));
    RendererCull::RegisterRenderer(cover, breath);
}

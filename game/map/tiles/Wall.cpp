#include "game/map/tiles/Wall.h"

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SpriteView.h"
#include "game/presentation/RendererCull.h"
#include "game/tables/MapRows.h"

using engine::Random;
using engine::Sprites;
using engine::SpriteView;

COMPONENT(Wall)

namespace {

int32_t VariantsOf(std::string_view family)
{
    if (family.starts_with("wall_corner")) return 3;
    return family == "wall_dark_left" || family == "wall_light_right" ? 5 : 1;
}

}  // namespace

void Wall::Created()
{
    for (engine::Node* part : node->Children()) {
        if (part->Name().starts_with("wall_")) walls.push_back(part->Get<SpriteView>());
    }
}

void Wall::SetTileIndex(int32_t)
{
    Random& random = Random::Shared();
    for (SpriteView* wall : walls) {
        const std::string& family = wall->node->Name();
        wall->SetSprite(Sprites::Get(engine::Format("{0}-{1}", family, random.Int(1, VariantsOf(family) + 1))));
    }
    for (SpriteView* wave : waveSides) wave->SetSprite(Sprites::Get(engine::Format("wave_side_{0}", random.Int(1, 7))));
    RendererCull::RegisterRenderer(surf);
}

// Each diagonal of cells swells a second after the one before it, so that waves run along the coast.
void Wall::AnimateSurf()
{
    constexpr float rise = 2.4f;
    const double phase = std::fmod(StaticPos().x + StaticPos().y - engine::Time::GameTime(), 2 * rise);
    surfAnimation.Kill();
    foam->SetScale(1);
    surfAnimation = engine::Tweens::To(foam, engine::Scale, 1.04f, rise)
                        .Ease(engine::Ease::InOutSine)
                        .Loops(-1, engine::Loop::BackAndForth)
                        .Delay(float(phase < 0 ? phase + 2 * rise : phase));
}

void Wall::SetGround(const VegetationData* ground)
{
    AnimateSurf();
    if (!ground) return;
    for (SpriteView* wall : walls) {
        std::string own = engine::Format("{0}_{1}", wall->node->Name(), ground->id);
        if (Sprites::Exists(own)) wall->SetSprite(Sprites::Get(own));
    }
}

std::vector<engine::Drawing*> Wall::ShadedParts() const { return {walls.begin(), walls.end()}; }

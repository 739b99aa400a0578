#include "game/map/tiles/Ground.h"

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SpriteView.h"

FIELDS(Ground, MapObject, borders)

void Ground::SetTileIndex(int32_t tileIndex)
{
    static constexpr std::string_view sides[] = {"bottom", "top", "top", "bottom"};
    for (size_t side = 0; side < borders.size() && side < std::size(sides); side++) {
        borders[side]->node->SetActive(!(tileIndex & 1 << side));
        int32_t variant = engine::Random::Shared().Int(1, 4);
        borders[side]->SetSprite(engine::Sprites::Get(engine::Format("ground_{0}_border_{1}", sides[side], variant)));
    }
}

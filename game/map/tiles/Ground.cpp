#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/map/entities/MapObject.h"

// The ground of one cell. Shows a border on each side where the next cell has no ground.
class Ground : public MapObject {
public:
    void SetTileIndex(int32_t tileIndex) override;

private:
    std::vector<SpriteView*> FIELD(borders);  // to the south, east, north and west
};
COMPONENT(Ground)

void Ground::SetTileIndex(int32_t tileIndex)
{
    static constexpr std::string_view sides[] = {"bottom", "top", "top", "bottom"};
    for (size_t side = 0; side < borders.size() && side < std::size(sides); side++) {
        borders[side]->node->SetActive(!(tileIndex & 1 << side));
        int32_t variant = engine::Random::Shared().Int(1, 4);
        borders[side]->SetSprite(Sprites::Get(Format("ground_{0}_border_{1}", sides[side], variant)));
    }
}

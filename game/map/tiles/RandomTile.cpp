#include "game/map/tiles/RandomTile.h"

#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"

namespace {
struct State {
    // A random generator of its own, so that updating the land does not change the game's other random numbers.
    engine::Random prng{uint64_t(engine::Time::LocalMilliseconds())};
};
engine::PerGame<State> S;
}  // namespace

std::string RandomTile::GetTile(const TileMap& tileMap, Point position) const
{
    int32_t index = GetTileIndex(tileMap, position);
    return index < 0 ? "" : choices[size_t(index)].templateName;
}

int32_t RandomTile::GetTileIndex(const TileMap&, Point) const
{
    int32_t index = S().prng.Pick(choices, &Choice::weight);
    return index < 0 ? int32_t(choices.size()) - 1 : index;  // the last one if all weights are 0
}

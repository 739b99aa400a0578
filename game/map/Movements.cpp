#include "game/map/Movements.h"

#include "engine/core/Game.h"

namespace {
engine::PerGame<std::vector<engine::Tween>> underWay;
}  // namespace

void Movements::MustEnd(engine::Tween movement)
{
    std::erase_if(underWay(), [](const engine::Tween& one) { return !one.Running(); });
    underWay().push_back(movement);
}

void Movements::CompleteAll()
{
    constexpr bool complete = true;
    while (!underWay().empty()) {  // the end of one movement may start another
        for (engine::Tween& one : std::exchange(underWay(), {})) one.Kill(complete);
    }
}

#include "game/map/tiles/ScriptableTile.h"

#include "engine/core/Time.h"

bool ScriptableTile::CheckIfCanTick() const
{
    const double now = engine::Time::RealTime();
    if (TickRate() <= 0 || now < nextTick) return false;
    nextTick = now + TickRate();
    return Tick();
}

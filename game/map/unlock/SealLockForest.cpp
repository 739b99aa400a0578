#include "game/map/unlock/SealLockForest.h"

#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/unlock/MapUnlock.h"
#include "game/presentation/VFXMgr.h"

namespace {

constexpr int32_t cellsOfEach = 100, highEndCellsOfEach = 6;  // number of locked cells per effect

struct State : Owner {
    Dict<Point, RoutineHandle> effects;  // cells with an effect, and the routine that ends it
};
PerGame<State> S;

std::vector<MapGrid*> Covers(bool isHighEnd)
{
    std::vector<MapGrid*> covers;
    for (MapGrid* cell : MapCells::MapGrids()) {
        bool isOpening = cell->sealLockId == 0;
        if (cell->sealLock && !isOpening && MapUnlock::IsHighEnd(cell->sealLockId) == isHighEnd) covers.push_back(cell);
    }
    return covers;
}

Routine EndLater(Point cell, float seconds, bool isHighEnd);

void Begin(bool isHighEnd)
{
    std::vector<MapGrid*> free = Covers(isHighEnd);
    std::erase_if(free, [](const MapGrid* cell) { return S().effects.Contains(cell->point); });
    if (free.empty()) return;
    const MapGrid& cell = *free[size_t(engine::Random::Shared().Int(0, int32_t(free.size())))];
    int32_t seconds = engine::Random::Shared().Int(20, 60);
    float begun = VFXMgr::PlaySealLockForestVFX(cell, seconds);
    // Effects over high-end areas repeat. The last round is played to its end.
    constexpr float round = 4;
    float rest = isHighEnd ? round - begun : 0;
    S().effects[cell.point] = S().Run(EndLater(cell.point, float(seconds) + rest, isHighEnd));
}

Routine EndLater(Point cell, float seconds, bool isHighEnd)
{
    co_await Seconds(seconds);
    Begin(isHighEnd);  // while this cell is still taken, so that the next effect gets another cell
    VFXMgr::RemoveSealLockForestVFX(cell);
    S().effects.Remove(cell);
}

}  // namespace

void SealLockForest::SealLockMapGridAddEffectInit()
{
    for (size_t i = Covers(false).size() / cellsOfEach; i > 0; i--) Begin(false);
    for (size_t i = Covers(true).size() / highEndCellsOfEach; i > 0; i--) Begin(true);
}

void SealLockForest::ClearSealLockMapGridEffect()
{
    for (const auto& [cell, end] : S().effects) VFXMgr::RemoveSealLockForestVFX(cell);
    S().effects.Clear();
    S().CancelAll();
}

void SealLockForest::ClearUnlockSeallockRelatedData(Point cell)
{
    RoutineHandle* end = S().effects.Find(cell);
    if (!end) return;
    end->Stop();
    S().effects.Remove(cell);
    VFXMgr::RemoveSealLockForestVFX(cell);
}

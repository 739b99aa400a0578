#include "game/map/unlock/SealLockForest.h"

#include "engine/core/Random.h"
#include "engine/Names.h"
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

std::vector<MapGrid*> CoveredCells(bool isHighEnd)
{
    std::vector<MapGrid*> cells;
    for (MapGrid* cell : MapCells::MapGrids()) {
        bool isOpening = cell->sealLockId == 0;
        if (cell->sealLock && !isOpening && MapUnlock::IsHighEnd(cell->sealLockId) == isHighEnd) cells.push_back(cell);
    }
    return cells;
}

Routine EndEffectLater(Point cell, float seconds, bool isHighEnd);

void BeginEffect(bool isHighEnd)
{
    std::vector<MapGrid*> free = CoveredCells(isHighEnd);
    std::erase_if(free, [](const MapGrid* cell) { return S().effects.Contains(cell->point); });
    if (free.empty()) return;
    const MapGrid& cell = *free[size_t(engine::Random::Shared().Int(0, int32_t(free.size())))];
    int32_t seconds = engine::Random::Shared().Int(20, 60);
    float startTime = VFXMgr::PlaySealLockForestVFX(cell, seconds);
    // Over high-end areas, the animation starts somewhere in its first 4 seconds. What is left of them is added to the
    // time of the effect.
    constexpr float latestStart = 4;
    float rest = isHighEnd ? latestStart - startTime : 0;
    S().effects[cell.point] = S().Run(EndEffectLater(cell.point, float(seconds) + rest, isHighEnd));
}

Routine EndEffectLater(Point cell, float seconds, bool isHighEnd)
{
    co_await Seconds(seconds);
    BeginEffect(isHighEnd);  // while this cell is still taken, so that the next effect gets another cell
    VFXMgr::RemoveSealLockForestVFX(cell);
    S().effects.Remove(cell);
}

}  // namespace

void SealLockForest::SealLockMapGridAddEffectInit()
{
    for (size_t i = CoveredCells(false).size() / cellsOfEach; i > 0; i--) BeginEffect(false);
    for (size_t i = CoveredCells(true).size() / highEndCellsOfEach; i > 0; i--) BeginEffect(true);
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

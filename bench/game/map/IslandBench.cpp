#include "bench/Compare.h"
#include "engine/desktop/Driver.h"
#include "engine/GameLoop.h"
#include "engine/scene/Scene.h"
#include "game/boot/GameSetup.h"
#include "game/map/MapMgr.h"

namespace {

void Measure()
{
    GameSetup::Prepare();
    engine::GameLoop loop;
    engine::Driver driver(loop);
    engine::Scene::Load("Main");
    driver.Step(0.1);
    MapMgr::LoadGameDataFromLocalCache();
    auto build = [&] {
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) driver.Step(1 / 30.0);
    };
    build();
    // Cured land everywhere: more is awake than any player has.
    for (MapGrid* cell : MapMgr::MapGrids()) {
        if (cell->Vegetation() && cell->Status() != MapGridState::UnlockAndCured) cell->SetStatus(MapGridState::UnlockAndCured);
    }
    bench::Within("the full island for a frame", 2, [&] { driver.Step(1 / 30.0); });
    bench::Within("building the island", 1000, build);
}

const bench::Rows rows(Measure);

}  // namespace

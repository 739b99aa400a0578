#include "game/map/LandKeeper.h"

#include <array>

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/boot/FullSave.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/entities/Purification.h"
#include "game/map/grid/MapCells.h"
#include "game/map/MapBuild.h"
#include "game/map/merge/MergeRun.h"

namespace {

constexpr float pace = 5;  // seconds

struct State {
    std::array<int32_t, 3> purse{};
    float sinceKept = pace;  // new land at once
};
engine::PerGame<State> S;

std::array<int32_t, 3> Purse()
{
    return {PlayerData::CurrentGold(), PlayerData::CurrentStone(), PlayerData::CurrentGem()};
}

bool IsThereLand()
{
    return (InChapter() || InFestival()) && !MapBuild::IsMapInitialzeLoading() && !MapCells::MapGrids().empty();
}

}  // namespace

void LandKeeper::Update()
{
    State& s = S();
    if (!IsThereLand()) {
        s = {};
        return;
    }
    s.sinceKept += engine::Time::Delta();
    if (s.sinceKept >= pace || s.purse != Purse()) Keep();
}

void LandKeeper::Keep()
{
    if (!IsThereLand()) return;
    S() = {Purse(), 0};
    engine::Guard("the land of a chapter or festival", FullSave::Write);
}

void LandKeeper::Settle()
{
    MergeRun::FinishAll();
    Purification::LetAllArrive();
    for (MapObject* enemy : MapRegistry::ObjectList(MapRegistry::ZombieList())) enemy->body.EndDying();
}

void LandKeeper::Leave()
{
    Settle();
    Keep();
}

#include "game/features/chapters/LandKeeper.h"

#include <array>

#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/map/Movements.h"

namespace {

constexpr float saveInterval = 60;  // seconds

struct State {
    std::array<int32_t, 3> purse{};
    float sinceSave = 0;
};
engine::PerGame<State> S;

std::array<int32_t, 3> Purse()
{
    return {PlayerData::CurrentGold(), PlayerData::CurrentStone(), PlayerData::CurrentGem()};
}

// A purifier on living land would otherwise be saved with the time that it still has.
void SetOffPurifiers()
{
    for (const MapGrid* cell : MapMgr::MapGrids()) {
        MapObject* object = cell->entity.Get();
        if (object && !cell->deadLandData && object->purifier.IsPurifier())
            object->purifier.ImmediatelyTriggerPurifier();
    }
}

bool IsChapterOrFestivalLoaded()
{
    return (InChapter() || InFestival()) && !MapMgr::IsMapInitialzeLoading() && !MapMgr::MapGrids().empty();
}

}  // namespace

void LandKeeper::Update()
{
    State& s = S();
    if (!IsChapterOrFestivalLoaded()) {
        s = {};
        return;
    }
    s.sinceSave += engine::Time::Delta();
    const bool isPlayed = InFestival() || ChapterModel::IsRunning();  // false once a chapter is won or lost
    if ((isPlayed && s.sinceSave >= saveInterval) || s.purse != Purse()) Save();
}

void LandKeeper::Save()
{
    if (!IsChapterOrFestivalLoaded()) return;
    TaskModel::Update();  // so that the saved progress of tasks matches the saved map
    S() = {Purse(), 0};
    Event_SaveAllData().RaiseToAll();
}

void LandKeeper::Settle()
{
    Movements::CompleteAll();
    MapMgr::LetAllArrive();
    for (MapObject* enemy : MapMgr::ObjectList(MapMgr::ZombieList())) enemy->body.EndDying();
    if (IsChapterOrFestivalLoaded()) SetOffPurifiers();
    TaskModel::Update();
}

void LandKeeper::SettleAndSave()
{
    Settle();
    Save();
}

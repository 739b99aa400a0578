// The part of ChapterModel that plays the final animation of a won run: dead land is cured, certain objects change into
// their final form, and trees grow.
#include <cmath>

#include "game/audio/SoundMgr.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"

namespace {

// Cells that change one after the other; the more there are, the shorter the pauses. They are kept as points and looked
// up again, because the map may be gone meanwhile.
struct Work {
    std::vector<Point> places;
    size_t count = places.size();

    float Pause() const { return 1 / std::sqrt(float(count)); }
};

template <class F>
Work Where(F isWanted)
{
    std::vector<Point> places;
    for (const MapGrid* cell : MapMgr::MapGrids()) {
        if (isWanted(*cell)) places.push_back(cell->point);
    }
    return {std::move(places)};
}

void Cure(Point place)
{
    MapGrid* cell = MapMgr::GetMapGridData(place);
    if (!cell || !cell->deadLandData) return;
    if (InChapter()) Deeds::Tell({.what = Deed::Scored, .count = cell->deadLandData->exp});
    VFXMgr::PlayDeadLandCuredVFX(*cell);
    cell->SetStatus(MapGridState::UnlockAndCured);
}

// The object into which this cell's object changes at the end; 0 when it stays as it is.
int32_t EndsAs(const MapGrid& cell)
{
    const MapObject* object = cell.entity.Get();
    return object && object->StaticPos() == cell.point ? object->BasicData().isLevelComplete : 0;
}

void Transform(Point place)
{
    const MapGrid* cell = MapMgr::GetMapGridData(place);
    int32_t next = cell ? EndsAs(*cell) : 0;
    if (next < 1) return;
    SoundMgr::PlayUnsealTree();
    MapMgr::RemoveMapObjectEntity(*cell->entity);
    MapMgr::AddMapObjectOnGrid(place, next);
}

void Plant(Point place)
{
    const LevelData* chapter = ChapterModel::CurrentLevelData();
    const MapGrid* cell = MapMgr::GetMapGridData(place);
    if (!chapter || !cell || cell->entity) return;
    SoundMgr::PlayUnsealTree();
    const MapObjectData* tree = chapter->levelSpawn.GetOutputResult();
    if (tree) MapMgr::AddMapObjectOnGrid(place, tree->id);
    VFXMgr::PlaySynthesisVFX(place);
}

// The free cells on which trees grow: the better the score, the more cells.
Work RoomForTrees(int32_t score)
{
    Work room = Where([](const MapGrid& cell) { return cell.Vegetation() && !cell.entity; });
    const LevelData& chapter = *ChapterModel::CurrentLevelData();
    size_t free = room.places.size(), trees = 0;
    if (score >= chapter.normalLevel3) {
        trees = free - free / 3;
    } else if (score >= chapter.normalLevel2) {
        trees = free - free / 2;
    } else if (score >= chapter.normalLevel1) {
        trees = free / 3;
    }
    // One tree more grows than the score is worth. It does not shorten the pauses.
    room.places.resize(trees ? std::min(trees + 1, free) : 0);
    room.count = trees;
    return room;
}

// Tips such as "Tap twice" would cover the view, and nobody can follow them any more.
void HideTip(Point place)
{
    const MapGrid* cell = MapMgr::GetMapGridData(place);
    if (cell && cell->entity) cell->entity->tip.HideTip();
}

struct Phase {
    Work (*work)(int32_t score);
    void (*change)(Point);
};
constexpr Phase phases[] = {
    {[](int32_t) { return Where([](const MapGrid& cell) { return cell.deadLandData != nullptr; }); }, Cure},
    {[](int32_t) { return Where([](const MapGrid& cell) { return EndsAs(cell) > 0; }); }, Transform},
    {RoomForTrees, Plant},
};

}  // namespace

Routine ChapterModel::ChapterScenePurificationAllDead(std::function<void()> callback)
{
    int32_t score = ChapterScore();  // read now, because curing the last dead land raises the score
    float waited = 0;
    for (const MapGrid* cell : MapMgr::MapGrids()) HideTip(cell->point);
    for (const Phase& phase : phases) {
        Work work = phase.work(score);
        for (Point place : work.places) {
            phase.change(place);
            HideTip(place);
            waited += work.Pause();
            co_await Seconds(work.Pause());
        }
    }
    co_await Seconds(waited < 2 ? 2 : 1);
    if (callback) callback();
}

// Simulated players win every chapter by the game's real rules. This tells how long they take, over 20 games of each:
//     RUNS=20 build/daily/tests --gtest_filter='Chapters.*' 2>/dev/null
#include "engine/core/Random.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/input/TapResponse.h"
#include "game/map/MapMgr.h"
#include "game/map/merge/MergeGroup.h"
#include "game/map/merge/MergeMgr.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

namespace {

constexpr double patience = 1200;  // seconds after which a player gives up

using Things = std::vector<MapObject*>;
using Cells = std::vector<MapGrid*>;

Cells LivingCells()
{
    Cells cells = MapMgr::MapGrids();
    std::erase_if(cells, [](const MapGrid* cell) { return cell->Status() != MapGridState::UnlockAndCured; });
    return cells;
}

Things AwakeThings()
{
    Things things;
    for (const MapGrid* cell : LivingCells()) {
        MapObject* thing = cell->entity.Get();
        if (!thing || thing->StaticPos() != cell->point || thing->Id() == MapObject::OBJECT_ID_MAGIC_BOOK) continue;
        if (thing->IsPurified() && thing->isCanBeSelected) things.push_back(thing);
    }
    return things;
}

int CountBeside(Point place, const auto& wanted)
{
    return int(std::ranges::count_if(place.Surrounded(), [&](Point next) {
        const MapGrid* cell = MapMgr::GetMapGridData(next);
        return cell && cell->Status() != MapGridState::Locked && wanted(*cell);
    }));
}

void Drag(MapObject& thing, const MapGrid& cell)
{
    engine::Vec2 from = MapMgr::GetWorldPosByPointCenter(thing.StaticPos()).XY();
    engine::Vec2 to = MapMgr::GetWorldPosByPointCenter(cell.point).XY();
    DragObjectMgr::SetDragObject(&thing);
    DragObjectMgr::DragStart(from);
    DragObjectMgr::DragMove(to);
    DragObjectMgr::DragEnd(to);
    DragObjectMgr::SetDragObject(nullptr);
}

class Player : public TestGame {
public:
    Player(int32_t id, uint64_t seed) : chapter(*TableDataMgr::GetSingleLevelData(id)), random(seed)
    {
        engine::Random::Shared().Seed(seed);
        ChapterModel::LoadGameDataFromLocalCache();
        MapMgr::SetCurrentChapterIndex(id);
        UIMgr::ShowUI(UIDef::ChapterSceneUI);
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
        ChapterModel::SetChapterStatus(ChapterState::ChapterRun);  // skips the dialogue before the chapter
    }

    // Plays until the goal is reached, and returns the seconds that it took. For the first `blundering` seconds every
    // other move is a careless one.
    double Play(double blundering)
    {
        double time = 0;
        while (ChapterModel::ChapterStatus() == ChapterState::ChapterRun && time < patience) {
            bool isCareful = time >= blundering;
            isCareful || random.Int(0, 2) ? TakeCare() : Blunder();
            double move = isCareful ? 2.5 : 3;
            driver->Step(move, 10);
            time += move;
        }
        return time;
    }

    const LevelData chapter;

private:
    void Blunder()
    {
        Things things = AwakeThings();
        Cells cells = LivingCells();
        if (things.empty()) return;
        MapObject& thing = *things[size_t(random.Int(0, int32_t(things.size())))];
        if (random.Int(0, 2)) return TapResponse::ClickInPeriodTimeLiftUp(thing);
        if (thing.BasicData().canDrag) Drag(thing, *cells[size_t(random.Int(0, int32_t(cells.size())))]);
    }

    void TakeCare() const { Catch() || SetOffCrystal() || Merge() || Tap(); }

    // Taps gifts that the wind brings, and loot balls with objects for which the map had no free cell.
    static bool Catch()
    {
        if (!MapMgr::HasEmptyPlot()) return false;
        Things gifts = MapMgr::GetBothMapObjectEntityByObjectType();
        for (const auto& [id, things] : MapMgr::NoSaveEntityMapObjectDic()) {
            if (id / 100 == MapObject::OBJECT_TYPE_WIND_GIFT) gifts.insert(gifts.end(), things.begin(), things.end());
        }
        if (gifts.empty()) return false;
        engine::Ref<MapObject> gift = gifts.back();
        for (int taps = 0; taps < 5 && gift; taps++) TapResponse::ClickInPeriodTimeLiftUp(*gift);
        return true;
    }

    // Drags a crystal that heals land to the free cell where it heals most, or taps it if it is there already.
    static bool SetOffCrystal()
    {
        Things things = AwakeThings();
        auto crystal = std::ranges::find_if(things, [](MapObject* thing) { return thing->purifier.IsPurifier(); });
        if (crystal == things.end()) return false;
        auto heals = [](const MapGrid& cell) {
            return CountBeside(cell.point, [](auto& next) { return next.Status() == MapGridState::UnlockButDead; });
        };
        const MapGrid* best = MapMgr::GetMapGridData((*crystal)->StaticPos());
        for (const MapGrid* cell : LivingCells()) {
            if (!cell->entity && heals(*cell) > heals(*best)) best = cell;
        }
        best->entity ? TapResponse::ClickInPeriodTimeLiftUp(**crystal) : Drag(**crystal, *best);
        return true;
    }

    bool IsOfGoal(const MapObject& thing) const { return thing.ObjectType() == chapter.finishCondition / 100; }

    // Rates dragging an object to a cell; 0 if that is useless. What counts most is that the chapter's goal needs the
    // object, then that the move merges, best with objects on dead land or five at once. A move without a merge has to
    // bring the object next to more others of its kind.
    double Worth(MapObject& thing, MapGrid& cell) const
    {
        double worth = thing.Level() + (IsOfGoal(thing) ? 200 : 0);
        if (auto group = MergeGroup::Find(thing, &cell)) {
            auto asleep = std::ranges::count_if(group->members, [](auto& one) { return !one->IsPurified(); });
            return worth + 100 + 4 * double(asleep) + (group->members.size() >= 5 ? 6 : 0);
        }
        auto isAlike = [&](const MapGrid& next) {
            return next.entity && next.entity.Get() != &thing && next.entity->Id() == thing.Id();
        };
        bool isCloser = CountBeside(cell.point, isAlike) > CountBeside(thing.StaticPos(), isAlike);
        return isCloser && !cell.entity ? worth : 0;
    }

    bool Merge() const
    {
        MapObject* best = nullptr;
        MapGrid* place = nullptr;
        double most = 0;
        for (MapObject* thing : AwakeThings()) {
            if (!thing->BasicData().canMerge || MergeMgr::IsLevelMax(thing->Id())) continue;
            if (MapMgr::GetMapObjectEntityListByID(thing->Id())->size() < MergeMgr::MERGE_NEED_COUNT) continue;
            for (MapGrid* cell : LivingCells()) {
                double worth = Worth(*thing, *cell);
                if (worth > most) std::tie(best, place, most) = std::tuple(thing, cell, worth);
            }
        }
        if (best) Drag(*best, *place);
        return best;
    }

    // Taps healing light and chests, but nothing that the chapter's goal needs.
    bool Tap() const
    {
        for (MapObject* thing : AwakeThings()) {
            const TapEventData* row = thing->tap.Row();
            bool isFull = row && row->mainOutputList.defaultLoot && thing->tap.ClickOutPutCurrentMount() > 0;
            if (!isFull || IsOfGoal(*thing)) continue;
            TapResponse::ClickInPeriodTimeLiftUp(*thing);
            return true;
        }
        return false;
    }

    engine::Random random;
};

int32_t LastChapter()
{
    TestGame game;
    return TableDataMgr::GetAllLevelDatas().back()->id;
}

void PlayAll(double blundering)
{
    const char* runs = std::getenv("RUNS");
    int games = runs ? std::atoi(runs) : 3;
    const int32_t last = LastChapter();
    for (int32_t id = 1; id <= last; id++) {
        double sum = 0, longest = 0;
        for (int seed = 1; seed <= games; seed++) {
            Player player(id, uint64_t(seed));
            double time = player.Play(blundering);
            EXPECT_LT(time, blundering ? patience : player.chapter.challengeLevel1) << id << ", seed " << seed;
            sum += time;
            longest = std::max(longest, time);
        }
        printf("chapter %d: %.0f seconds, %.0f at most\n", id, sum / games, longest);
    }
}

}  // namespace

TEST(Chapters, TheWindGoesOnAfterALongLookAtTheGoal)
{
    auto isGift = [](const auto& one) {
        return one.first / 100 == MapObject::OBJECT_TYPE_WIND_GIFT && !one.second.empty();
    };
    const int32_t last = LastChapter();
    for (int32_t id = 1; id <= last; id++) {
        Player player(id, 1);
        ChapterModel::PauseRun();
        player.driver->Step(60, 10);
        ChapterModel::ResumeRun();
        EXPECT_TRUE(player.Until([&] { return std::ranges::any_of(MapMgr::NoSaveEntityMapObjectDic(), isGift); }))
            << "no more gifts come in chapter " << id;
    }
}

TEST(Chapters, ACarefulPlayerWinsWithinTheFirstTimeLimit) { PlayAll(0); }
TEST(Chapters, APlayerWhoBlundersForThreeMinutesCanStillWin) { PlayAll(180); }

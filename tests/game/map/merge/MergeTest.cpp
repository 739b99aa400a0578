
#include <malloc.h>

#include "engine/audio/Voice.h"
#include "game/boot/FullSave.h"
#include "game/core/Deeds.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/merge/MergeMgr.h"
#include "game/map/merge/MergeYield.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

namespace {

using Rows = std::vector<std::string>;

// An island on which a becomes b, and b becomes c.
class Merging : public testing::Test {
protected:
    void Build(Rows rows)
    {
        game.reset();
        game = std::make_unique<SmallMap>(
            std::move(rows),
            std::vector<SmallMap::Kind>{
                {'a', 10101}, {'b', 10102}, {'c', 10103}, {'s', 10201}, {'v', 74101}, {'C', 20118, 2}});
        for (int32_t id : {10101, 10102}) {
            MergeEventData& rule = game->Row<MergeEventData>(id);
            rule = {.id = id, .targetID = id + 1, .exp = 5};
        }
    }
    // Moves an object from one cell to another and drops it there.
    void Drop(Point from, Point to)
    {
        MapObject* object = game->At(from.x, from.y);
        MapGrid* cell = MapMgr::GetMapGridData(to);
        ObjectDrop::DragStartChangePosition(*object, cell);
        ObjectDrop::DragEnd(*object, cell, cell, true);
        game->Step(2);
    }

    // Drags an object over these cells, as a finger does, and releases it at the last one.
    void Carry(Point from, const std::vector<Point>& way)
    {
        auto place = [](Point cell) { return MapMgr::GetWorldPosByPointCenter(cell).XY(); };
        DragObjectMgr::SetDragObject(game->At(from.x, from.y));
        DragObjectMgr::DragStart(place(from));
        for (Point cell : way) DragObjectMgr::DragMove(place(cell));
        DragObjectMgr::DragEnd(place(way.back()));
        DragObjectMgr::SetDragObject(nullptr);
        game->Step(2);
    }

    std::unique_ptr<SmallMap> game;
};

TEST_F(Merging, ThreeAlikeBecomeTheNextLevelWhereTheyAreBroughtTogether)
{
    Build({".....", "a.aa.", "....."});
    Drop({0, 1}, {1, 1});
    EXPECT_EQ(game->Land(), (Rows{".....", ".b...", "....."}));
    EXPECT_EQ(engine::Voice::Heard(), Rows{"sfx_merge"});
}

TEST_F(Merging, LargeObjectsComeIntoViewWhereverTheyFindRoom)
{
    struct Case {
        const char* what;
        std::string upper, lower;  // the two rows where the player drops something
        Point from, to;
    };
    const Case cases[] = {{"the result of a merge", "aaa", "~~~", {0, 11}, {1, 11}},
                          {"pushed aside by an object", "..a", "C.~", {2, 11}, {1, 11}},
                          {"pushed aside by a merge", "..aaa", "C.~~~", {4, 11}, {1, 11}}};
    for (const Case& now : cases) {
        Rows rows(12, std::string(12, '~'));
        rows[0].replace(0, now.upper.size(), now.upper);
        rows[1].replace(0, now.lower.size(), now.lower);
        for (int32_t last : {10, 11}) rows[size_t(last)].replace(10, 2, "..");
        Build(rows);
        if (now.lower == "~~~") game->Row<MergeEventData>(10101).targetID = 20118;
        const engine::Camera& camera = *CameraGestureMgr::Instance()->gameCamera;
        camera.node->SetPosition(MapMgr::GetWorldPosByPointCenter({1, 11}));
        Drop(now.from, now.to);
        ASSERT_TRUE(game->At(10, 0)) << now.what;
        const engine::Vec2 place = OnScreen({11, 1}), screen = camera.PixelSize();
        EXPECT_TRUE(place.x > 0 && place.x < screen.x && place.y > 0 && place.y < screen.y) << now.what;
    }
}

TEST_F(Merging, TheViewRestsWhileALargeObjectIsPushedAsideWithinIt)
{
    Rows rows(14, std::string(14, '.'));
    rows[7].replace(3, 4, "a..C");
    Build(rows);
    const Node& camera = *CameraGestureMgr::Instance()->gameCamera->node;
    CameraGestureMgr::Instance()->MoveCameraInstant(MapMgr::GetWorldPosByPointCenter({8, 4}));
    const engine::Vec3 before = camera.Position();
    Drop({3, 6}, {6, 6});
    EXPECT_TRUE(game->At(5, 7));
    EXPECT_EQ(camera.Position(), before);
}

TEST_F(Merging, AVanishingObjectGoesEvenIfAnotherIsDraggedOverIt)
{
    constexpr int32_t acorn = 74101;
    for (bool isDropped : {false, true}) {
        Build({".....", "a.v..", "....."});
        game->At(2, 1)->life.Dead();
        MapGrid* cell = MapMgr::GetMapGridData(Point(2, 1));
        ObjectDrop::DragStartChangePosition(*game->At(0, 1), cell);
        game->Step(0.1);
        if (isDropped) {
            ObjectDrop::DragEnd(*game->At(0, 1), cell, cell, true);
        } else {
            ObjectDrop::DragEndChangePosition();
        }
        game->Step(0.2);
        EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(acorn), 1);
        game->Step(1);
        EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(acorn), 0) << isDropped;
    }
}

TEST_F(Merging, ObjectsRegainTheirSizeAfterAPreview)
{
    Build({".......", "a..a.a.", "......."});
    MapObject& held = *game->At(0, 1);
    for (Point over : {Point(4, 1), Point(5, 1)}) {
        ObjectDrop::DragStartChangePosition(held, MapMgr::GetMapGridData(over));
        game->Step(0.4);
        ObjectDrop::DragEndChangePosition();
    }
    game->Step(1);
    for (int32_t x : {3, 5}) EXPECT_EQ(game->At(x, 1)->node->Scale().x, 1) << x;
}

TEST_F(Merging, TwoAlikeDoNotMerge)
{
    Build({".....", "a..a.", "....."});
    Drop({0, 1}, {2, 1});
    EXPECT_EQ(game->Land(), (Rows{".....", "..aa.", "....."}));
    EXPECT_TRUE(engine::Voice::Heard().empty());
}

TEST_F(Merging, AnObjectDroppedOnDeadLandMergesOnceItRestsBesideItsLike)
{
    for (double held : {0.1, 1.}) {
        SCOPED_TRACE(held);
        Build({"......", "a...aa", "......"});
        for (int32_t x : {4, 5}) game->Cell(x, 1).SetStatus(MapGridState::UnlockButDead);
        auto place = [](Point cell) { return MapMgr::GetWorldPosByPointCenter(cell).XY(); };
        MapObject* object = game->At(0, 1);
        DragObjectMgr::SetDragObject(object);
        DragObjectMgr::DragStart(place({0, 1}));
        DragObjectMgr::DragMove(place({4, 1}));
        game->Step(held);
        DragObjectMgr::DragEnd(place({4, 1}));
        DragObjectMgr::SetDragObject(nullptr);
        EXPECT_EQ(object->currentMergeState, MergeState::CanMerge);
        game->Step(2);
        Rows after = game->Land();
        std::string all = after[0] + after[1] + after[2];
        EXPECT_EQ(std::ranges::count(all, 'b'), 1) << all;
    }
}

TEST_F(Merging, ASettingLetsAnObjectMergeOnlyWithWhatItCovers)
{
    Build({"a.aa"});
    MergeMgr::SetIsOverlappingMerge(true);
    Carry({0, 0}, {{1, 0}});
    EXPECT_EQ(game->Land(), Rows{".aaa"});
    Carry({1, 0}, {{2, 0}});
    EXPECT_EQ(game->Land(), Rows{"..b."});
}

TEST_F(Merging, FiveGiveTwoAndTheRestOfSevenStays)
{
    Build({"aa...", "a....", "a..a."});
    Drop({3, 0}, {1, 0});
    Rows after = game->Land();
    std::string all = after[0] + after[1] + after[2];
    EXPECT_EQ(std::count(all.begin(), all.end(), 'b'), 2);
    EXPECT_EQ(std::count(all.begin(), all.end(), 'a'), 0);

    struct {
        int members, next, rest;
    } cases[] = {{3, 1, 0}, {4, 1, 1}, {5, 2, 0}, {6, 2, 0}, {7, 2, 1}, {8, 3, 0}, {10, 4, 0}, {12, 4, 1}, {15, 6, 0}};
    for (auto c : cases) {
        EXPECT_EQ(MergeCounts(c.members).nextLevel, c.next) << c.members;
        EXPECT_EQ(MergeCounts(c.members).leftovers, c.rest) << c.members;
    }
}

TEST_F(Merging, ObjectsComeTogetherThoughTheNextOneIsDraggedOverTheirCells)
{
    Build({"a.aa.", "s...."});
    const MapObject& member = *game->At(0, 1);
    MapGrid* cell = MapMgr::GetMapGridData(Point(1, 1));
    auto distance = [&] { return (member.node->Position() - MapMgr::GetWorldPosByPoint(cell->point)).Length(); };
    ObjectDrop::DragEnd(*game->At(0, 1), cell, cell, true);
    game->Step(0.2);
    float before = distance();
    ObjectDrop::DragStartChangePosition(*game->At(0, 0), MapMgr::GetMapGridData(Point(0, 1)));
    game->Step(0.2);
    EXPECT_LT(distance(), before) << "the member was pushed back to its cell";
}

TEST_F(Merging, TheResultMergesOnWithItsNeighbours)
{
    Build({"bb...", "a.a..", "..a.."});
    Drop({0, 1}, {1, 1});
    EXPECT_EQ(game->Land(), (Rows{".....", ".c...", "....."}));
}

TEST_F(Merging, AChainMergesOnlyTheFirstKindOfResult)
{
    Build({".s....", "as....", "..aa..", "......"});
    MergeEventData& rule = game->Row<MergeEventData>(10101);
    rule.extraItems1.defaultLoot = {1, 10201, 0};  // a coin, which appears where the objects merged
    rule.extraItemCount1 = {1, 1};
    rule.extraOutputRate = rule.extraRate1 = 10000;
    rule.mustHaveOutput = true;
    Drop({0, 2}, {1, 1});
    EXPECT_EQ(game->At(1, 1)->Id(), 10202) << "the new coin did not merge with the coins beside it";
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(10102), 1) << "the result of the first merge did not stay";
}

TEST_F(Merging, TheSecondMergeOfAChainLeavesAComboBallThatLastsUntilItsTapsAreUsedUp)
{
    Build({"bb...", "a.a..", "..a.."});
    constexpr int32_t ball = 73001;
    game->Row<TapEventData>(ball).clickTimes = {3, 3};
    BatterballMgr::InitFromCache();
    PlayerModel::ChangePlayerData(PlayerDataType::GoldCeiling, 100);
    int32_t gold = PlayerData::CurrentGold();
    Drop({0, 1}, {1, 1});
    ASSERT_EQ(MapMgr::GetMapObjectEntityListByID(ball)->size(), 1u);
    EXPECT_EQ(PlayerData::CurrentGold(), gold + 10) << "the combo ball gave no gold when it appeared";

    LocalCache::Init(7);
    FullSave::SaveAllData();
    BatterballMgr::InitFromCache();
    game->Build();
    game->Step(1);
    ASSERT_EQ(MapMgr::GetMapObjectEntityListByID(ball)->size(), 1u);
    (*MapMgr::GetMapObjectEntityListByID(ball))[0]->node->Get<Batterball>()->OnBatterballClick();
    game->Step(1);
    EXPECT_EQ(PlayerData::CurrentGold(), gold + 30) << "the tap did not give just the 20 gold that the ball still had";
    EXPECT_TRUE(MapMgr::GetMapObjectEntityListByID(ball)->empty());
    EXPECT_TRUE(BatterballMgr::BatterballDic().Find(0)->empty());
}

TEST_F(Merging, ADragDuringAChainBeginsItsCountAnew)
{
    Build({"bb..s", "a.a..", "..a.."});
    BatterballMgr::InitFromCache();
    MapGrid* cell = MapMgr::GetMapGridData(Point(1, 1));
    ObjectDrop::DragEnd(*game->At(0, 1), cell, cell, true);
    game->Step(0.2);
    Carry({4, 2}, {{4, 1}});
    ASSERT_EQ(game->At(1, 1)->Id(), 10103);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByObjectType(MapObject::OBJECT_TYPE_BATTER_BALL), 0);
}

TEST_F(Merging, AMergeCuresTheDeadLandUnderItsMembers)
{
    Build({"a....", "..aa.", "ddddd"});
    game->Cell(2, 1).SetStatus(MapGridState::UnlockButDead);
    Drop({0, 2}, {1, 1});
    EXPECT_EQ(game->Cell(2, 1).Status(), MapGridState::UnlockAndCured);
    EXPECT_EQ(game->At(1, 1)->Id(), 10102);
}

TEST_F(Merging, AMergeIsFinishedThoughHandlersFail)
{
    ExpectException("on purpose");
    Build({".....", "a.aa.", "....."});
    auto fail = [](auto&&...) { throw std::runtime_error("on purpose"); };
    Deeds::Event_Told().Add(fail);
    MapMgr::Event_MapObjectRemove().Add(fail);
    PlayerData::Event_ExpChanged().Add(fail);
    Drop({0, 1}, {1, 1});
    EXPECT_EQ(game->Land(), (Rows{".....", ".b...", "....."}));
}

TEST_F(Merging, ObjectsInTheWayMoveAsideOrIntoALootBall)
{
    Build({"a..s."});
    Drop({0, 0}, {3, 0});
    EXPECT_EQ(game->At(3, 0)->Id(), 10101);
    EXPECT_TRUE(TrophyBallMgr::BaseCampTrophyBallList().empty());
    Rows after = game->Land();
    EXPECT_EQ(std::count(after[0].begin(), after[0].end(), 's'), 1);

    Build({"..aa", "C.as"});  // the three merge on a cell of the castle, which has room nowhere else
    Drop({3, 1}, {1, 1});
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20118), 0);
}

TEST_F(Merging, ObjectsDroppedIntoTheSeaStayOnTheCoast)
{
    // Once dragged straight into the sea, and once over another object to a place beyond the map.
    for (const std::vector<Point>& way : {std::vector<Point>{{2, 2}}, {{1, 1}, {2, 3}}}) {
        Build({"~~~~", "as..", "...."});
        Carry({0, 1}, way);
        EXPECT_EQ(game->At(1, 1)->Id(), 10101) << way.size();
    }
}

TEST_F(Merging, AnObjectTakenWhileItSlidesStillArrives)
{
    Build({"a..."});
    MapObject& object = *game->At(0, 0);
    engine::Vec3 home = object.node->Position();
    object.node->SetPosition(home + engine::Vec3(0.3f, 0));
    object.SlideTo(home, 0.2f);
    Carry({0, 0}, {{0, 5}});
    EXPECT_EQ(object.node->Position().XY(), home.XY());
}

#ifndef SANITIZED  // sanitizers find leaks themselves, and memory cannot be counted while they run
// In bytes, without the log lines that the test keeps.
size_t MemoryInUse()
{
    size_t log = TestLog::Lines().capacity() * sizeof(engine::LogLine);
    for (const engine::LogLine& line : TestLog::Lines()) log += line.text.capacity();
    const auto heap = mallinfo2();
    return heap.uordblks + heap.hblkhd - log;  // small and large blocks; the list of log lines may be either
}

TEST_F(Merging, LosesNoMemory)
{
    Build({".....", ".....", "....."});
    auto merge = [&](int times) {
        for (int i = 0; i < times; i++) {
            for (Point cell : {Point(0, 1), Point(2, 1), Point(3, 1)}) MapMgr::AddMapObjectOnGrid(cell, 10101);
            Drop({0, 1}, {1, 1});
            MapMgr::RemoveMapObjectEntity(*game->At(1, 1));
        }
    };
    merge(200);  // after that, pools and buffers no longer grow
    size_t before = MemoryInUse();
    merge(1000);
    EXPECT_LT(MemoryInUse(), before + 900'000)
        << "memory grew as if each merge lost an object, which takes over 1,000 bytes";
}
#endif

}  // namespace

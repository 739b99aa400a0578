#include <network.pb.h>

#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/screen/selection/ObjectSale.h"
#include "game/tables/MapObjectRows.h"
#include "tests/AskServer.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t young = 55002, grown = 55003;

// An island with dragons that a finger can drag.
struct Dragons : SmallMap {
    Dragons() : SmallMap({"...", "...", "..."})
    {
        CameraGestureMgr& camera = *CameraGestureMgr::Instance();
        camera.Init(2, {-40, -40, 80, 80});
        camera.ScaleCameraInstant(4);
        camera.MoveCameraInstant(Centre());
    }
    static engine::Vec3 Centre() { return MapMgr::GetWorldPosByPointCenter({1, 1}); }
    // Adds dragons with these names, each at a place relative to the centre of the island. Returns the first.
    MapObject& Add(const std::vector<std::pair<std::string, engine::Vec2>>& newcomers)
    {
        std::vector<MapObject*> dragons;
        ObjectReport born;
        for (const auto& [name, place] : newcomers) {
            dragons.push_back(MapMgr::CreateMapObject(young));
            dragons.back()->monsterName = name;
            born.Add(*dragons.back());
        }
        born.Send(GameProto::OBJECT_ACT_TYPE_NIL);
        Step(1);  // new dragons fly apart first
        for (size_t i = 0; i < dragons.size(); i++) {
            dragons[i]->node->SetPosition(Centre() + engine::Vec3(newcomers[i].second));
        }
        return *dragons[0];
    }
    // `height`: how far above its place the finger takes the dragon
    void Hold(MapObject& dragon, engine::Vec2 toFromCentre, float height = 0.3f, double seconds = 0.3)
    {
        const auto& camera = CameraGestureMgr::Instance()->gameCamera;
        engine::Vec3 grip(0, height);
        driver->Hold(camera->WorldToScreen(dragon.node->WorldPosition() + grip),
                     camera->WorldToScreen(Centre() + engine::Vec3(toFromCentre) + grip), seconds);
    }
    void Drag(MapObject& dragon, engine::Vec2 toFromCentre)
    {
        Hold(dragon, toFromCentre);
        driver->Release();
        Step(1);
    }
    static std::vector<std::string> Names(int32_t id)
    {
        std::vector<std::string> names;
        for (const MapObject* one : MapMgr::ActiveMonsterList()) {
            if (one->Id() == id) names.push_back(one->monsterName);
        }
        std::ranges::sort(names);
        return names;
    }
    std::vector<std::string> NamesAtTheServer()
    {
        const auto game = GameAtTheServer(server);
        std::vector<std::string> names;
        for (const auto& kind : game.game_data().monster_list()) {
            for (const auto& one : kind.list()) names.push_back(one.name());
        }
        return names;
    }
};

using Names = std::vector<std::string>;

}  // namespace

TEST(FreeMerge, AllNewDragonsTakeTheNameOfTheDraggedOneOrElseOfTheNextThatHasOne)
{
    struct Case {
        size_t together;
        std::string dragged;
        Names born;
    };
    for (const auto& [together, dragged, born] : {Case{3, "a", {"a"}}, Case{5, "a", {"a", "a"}}, Case{3, "", {"c"}}}) {
        Dragons game;
        std::vector<std::pair<std::string, engine::Vec2>> merged = {
            {dragged, {-1.5f, 0}}, {"", {0.3f, 0}}, {"c", {-0.3f, 0}}, {"d", {0, 0.3f}}, {"e", {0, -0.3f}}};
        merged.resize(together);
        game.Drag(game.Add(merged), {0, 0});
        EXPECT_EQ(Dragons::Names(young), Names{});
        EXPECT_EQ(Dragons::Names(grown), born);
        EXPECT_EQ(game.NamesAtTheServer(), born);
    }
}

TEST(FreeMerge, TheNewDragonAppearsWhereTheOthersHaveMet)
{
    Dragons game;
    game.Hold(game.Add({{"a", {-1.5f, 0}}, {"b", {0.3f, 0}}, {"c", {-0.3f, 0}}}), {0, 0}, 0.9f);
    game.driver->Release();
    game.Step(0.6);
    ASSERT_EQ(Dragons::Names(grown), Names{"a"});
    EXPECT_EQ(MapMgr::ActiveMonsterList()[0]->InstantPos(), Point(1, 1)) << "the dragon appears below the finger";
}

TEST(FreeMerge, AFourthDragonStaysAndCanMergeAgain)
{
    Dragons game;
    game.Drag(game.Add({{"a", {-1.5f, 0}}, {"b", {0.3f, 0}}, {"c", {-0.3f, 0}}, {"d", {0, 0.3f}}}), {0, 0});
    EXPECT_EQ(Dragons::Names(young), Names{"d"});
    EXPECT_EQ(Dragons::Names(grown), Names{"a"});
    for (const MapObject* one : MapMgr::ActiveMonsterList()) {
        EXPECT_TRUE(one->isCanBeSelected);
        EXPECT_EQ(one->currentMergeState, MergeState::CanMerge);
    }
}

TEST(FreeMerge, GoesOnWithoutADragonThatIsSoldMeanwhile)
{
    struct Case {
        size_t together;
        Names young, grown;
    };
    for (const auto& [together, stay, born] :
         {Case{3, {"b", "c"}, {}}, Case{4, {}, {"b"}}, Case{5, {"e"}, {"b"}}, Case{6, {}, {"b", "b"}}}) {
        Dragons game;
        std::vector<std::pair<std::string, engine::Vec2>> merged = {
            {"a", {-1.5f, 0}}, {"b", {0.3f, 0}}, {"c", {-0.3f, 0}}, {"d", {0, 0.3f}}, {"e", {0, -0.3f}}, {"f", {0, 0}}};
        merged.resize(together);
        MapObject& sold = game.Add(merged);
        game.Hold(sold, {0, 0});
        game.driver->Release();
        game.Step(0.2);
        ASSERT_EQ(sold.currentMergeState, MergeState::MergeAnimation);
        ObjectSale::Sell(sold);
        game.Step(1);
        EXPECT_EQ(Dragons::Names(young), stay);
        EXPECT_EQ(Dragons::Names(grown), born);
        EXPECT_EQ(game.NamesAtTheServer().size(), stay.size() + born.size());
        for (const MapObject* one : MapMgr::ActiveMonsterList())
            EXPECT_EQ(one->currentMergeState, MergeState::CanMerge);
    }
}

// While the player holds one dragon, the others lean towards the merge and back, without turning round.
TEST(FreeMerge, TheDraggedDragonStaysDraggedDuringThePreview)
{
    Dragons game;
    MapObject& held = game.Add({{"a", {-1.5f, 0}}, {"b", {0.3f, 0}}, {"c", {-0.3f, 0}}});
    MapObject& other = *MapMgr::ActiveMonsterList()[1];
    other.node->SetScale({-1, 1, 1});
    game.Hold(held, {0, 0});
    for (int i = 0; i < 100; i++) {
        game.Step(0.1);
        ASSERT_EQ(held.CurrentStatus(), StatusName::Drag);
        ASSERT_LE(other.node->Scale().x, -1);
    }
}

// A hatchling nods while it works. It must not stay turned when it is called away in the middle of a nod.
TEST(FreeMerge, ADragonThatWasAtWorkStandsUprightDuringThePreview)
{
    constexpr int32_t flower = 20103;
    Dragons game;
    MapObject& held = game.Add({{"a", {-1.5f, 0}}, {"b", {0.3f, 0}}, {"c", {-0.3f, 0}}});
    MapObject& worker = *MapMgr::ActiveMonsterList()[1];
    worker.SpecifiedTargetObject(MapMgr::AddMapObjectOnGrid({1, 1}, flower));
    game.Step(0.2);
    ASSERT_GT(worker.EntityNode()->Angles().z, 5);
    game.Hold(held, {0, 0});
    game.Step(0.5);
    ASSERT_EQ(worker.CurrentStatus(), StatusName::MergeAnimationStatus);
    EXPECT_NEAR(worker.EntityNode()->Angles().z, 0, 0.1f);
}

TEST(FreeMerge, ADragonThatJoinsLateLaysDownWhatItCarries)
{
    constexpr int32_t fruit = 20801;
    Dragons game;
    MapObject& held = game.Add({{"a", {-1.5f, 0}}, {"b", {0.3f, 0}}, {"c", {2, 1}}});
    MapObject& late = *MapMgr::ActiveMonsterList()[2];
    game.Hold(held, {0, 0});
    late.harvester.CollectMountingObject(fruit);
    late.node->SetPosition(Dragons::Centre());
    game.driver->Release();
    game.Step(1);
    EXPECT_EQ(Dragons::Names(grown), Names{"a"});
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(fruit), 1);
}

TEST(FreeMerge, TakesTheDragonsOfThePreviewThoughTheDraggedOneHasMovedOnALittle)
{
    Dragons game;
    MapObject& held = game.Add({{"a", {-1.5f, 0}}, {"b", {1, 0}}, {"c", {0, 0.3f}}});
    game.Hold(held, {0, 0});
    ASSERT_EQ(MapMgr::ActiveMonsterList()[1]->CurrentStatus(), StatusName::MergeAnimationStatus);
    held.node->SetPosition(held.node->Position() - engine::Vec3(0.3f, 0));
    game.driver->Release();
    game.Step(1);
    EXPECT_EQ(Dragons::Names(grown), Names{"a"});
}

TEST(FreeMerge, DragonsDoNotMergeOutsideTheMap)
{
    Dragons game;
    engine::Vec2 outside(-2.2f, 1.6f), aside(0.3f, 0);
    ASSERT_EQ(MapMgr::GetMapGridData(Dragons::Centre() + engine::Vec3(outside)), nullptr);
    game.Drag(game.Add({{"a", {0, 0}}, {"b", outside + aside}, {"c", outside - aside}}), outside);
    EXPECT_EQ(Dragons::Names(young), (Names{"a", "b", "c"}));
}

TEST(DraggedDragon, StaysWhereItIsDroppedThoughItStillFliesApartFromOthers)
{
    Dragons game;
    MapMgr::CreateMapObject(young)->node->SetPosition(Dragons::Centre());
    MapObject& dragon = *MapMgr::CreateMapObject(young);
    dragon.node->SetPosition(Dragons::Centre());
    game.Hold(dragon, {4, 0}, 0.3f, 0.1);
    game.driver->Release();
    game.Step(0.2);
    EXPECT_NEAR(dragon.node->Position().x, Dragons::Centre().x + 4, 0.5f);
}

TEST(DraggedDragon, StaysWhereItIsDroppedThoughItHasJustLeftItsHouse)
{
    constexpr int32_t tent = 30101;
    Dragons game;
    MapObject& dragon = game.Add({{"a", {}}});
    dragon.walk.targetObject = MapMgr::AddMapObjectOnGrid({1, 1}, tent);
    dragon.SwitchStatus(StatusName::QuitHomeAnimation);
    game.Step(0.5);
    game.Drag(dragon, {4, 0});
    EXPECT_NEAR(dragon.node->Position().x, Dragons::Centre().x + 4, 0.5f);
}

TEST(DraggedDragon, ShowsWhatItCouldDoAtTheObjectBelow)
{
    constexpr int32_t flower = 20103;
    for (int32_t left : {3, 0}) {
        Dragons game;
        game.Row<HarvestEventData>(flower).count = left;
        MapMgr::AddMapObjectOnGrid({1, 1}, flower);
        MapObject& dragon = game.Add({{"a", {-1.5f, 0}}});
        game.At(1, 1)->tip.HideTip();
        ASSERT_FALSE(game.Visible("ClickToCollect/tipText"));

        const auto& camera = CameraGestureMgr::Instance()->gameCamera;
        game.driver->Hold(camera->WorldToScreen(dragon.node->WorldPosition() + engine::Vec3(0, 0.3f)),
                          camera->WorldToScreen(Dragons::Centre()));
        game.Step(0.5);
        EXPECT_EQ(game.Text("ClickToCollect/tipText"), "采集");
        game.Picture(Format("DraggedDragon_{0}", left));
        game.driver->Release();
        game.Step(0.1);
        EXPECT_FALSE(game.Visible("ClickToCollect/tipText"));
    }
}

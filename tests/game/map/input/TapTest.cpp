#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/ClickObjectMgr.h"
#include "game/map/input/DragOutline.h"
#include "game/map/input/TapResponse.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

namespace {

using Rows = std::vector<std::string>;

// A small island that a finger taps. Object b covers 2 x 2 cells.
class Taps : public testing::Test {
protected:
    void Build(Rows rows)
    {
        game = std::make_unique<SmallMap>(
            std::move(rows),
            std::vector<SmallMap::Kind>{
                {'a', 20101}, {'b', 20118, 2}, {'s', 10302}, {'c', 10201}, {'p', MapObject::EVENTOBJECT_PORTAL_ID}});
        CameraGestureMgr::Instance()->gameCamera->node->SetPosition(MapMgr::GetWorldPosByPointCenter({2, 1}));
        ClickObjectMgr::Event_ClickObject().Add([this](engine::Vec2, MapObject* object) { chosen = object; });
        ClickObjectMgr::Event_ClickObjectInPeriodTimeLiftUp().Add([this](engine::Vec2, MapObject*) { taps++; });
    }
    void Tap(Point cell, double wait = 1)
    {
        game->driver->Tap(OnScreen(cell));
        game->Step(wait);
    }
    static size_t Outlines()
    {
        return engine::Scene::Root()->GetAllWithin<DragOutline>(engine::Node::Hidden::Skip).size();
    }
    static long DoubleTaps()
    {
        return std::ranges::count_if(TestLog::Lines(), [](auto& line) { return line.text.ends_with("触发双击"); });
    }

    std::unique_ptr<SmallMap> game;
    MapObject* chosen = nullptr;
    int taps = 0;
};

TEST_F(Taps, SelectAnObjectAndDeselectIt)
{
    Build({".....", "a....", "..b.."});
    Tap({3, 0}, 0.2);
    EXPECT_EQ(chosen, game->At(2, 0));
    EXPECT_EQ(Outlines(), 4u);
    Tap({3, 0});
    EXPECT_EQ(chosen, nullptr);
    EXPECT_EQ(Outlines(), 0u);
    EXPECT_EQ(taps, 2);

    Tap({0, 1});
    EXPECT_EQ(Outlines(), 1u);
    MapMgr::RemoveMapObjectEntity({0, 1});
    EXPECT_EQ(ClickObjectMgr::ChoiceMapObject(), nullptr);
    EXPECT_EQ(Outlines(), 0u);
}

TEST_F(Taps, FrameAnObjectThoughTheLastOneHasFadedAway)
{
    Build({".....", "a....", "....."});
    MapObject* dragon = MapMgr::CreateMapObject(50102);
    ClickObjectMgr::ClickObject({}, dragon);
    AnimMgr::PlayMonsterDeathAnimation(*dragon, 0.2f, {});
    game->Step(0.5);
    MapMgr::RecycleEntityMapObject(dragon);
    Tap({0, 1});
    ASSERT_EQ(Outlines(), 1u);
    const auto* frame = engine::Scene::Find<DragOutline>()->node->GetWithin<engine::SpriteView>();
    EXPECT_EQ(frame->Value("_Color").a, 1);
}

TEST_F(Taps, FrameAnObjectFromBelowThoughAMergePushesItAside)
{
    Build({".....", "a....", "....."});
    Tap({0, 1});
    MapMgr::MoveMapObject({2, 1}, *game->At(0, 1));
    const auto* frame = engine::Scene::Find<DragOutline>()->node->GetWithin<engine::SpriteView>();
    EXPECT_EQ(engine::SortingLayers().Name(frame->SortingLayer()), "Outline");
}

TEST_F(Taps, AreShortAndDoNotMove)
{
    Build({"a..", "...", "..."});
    game->driver->Hold(OnScreen({0, 2}), OnScreen({0, 2}), 1.2);
    game->driver->Release();
    EXPECT_EQ(taps, 0);
    game->driver->Drag(OnScreen({0, 2}), OnScreen({2, 2}));
    EXPECT_EQ(taps, 0);
    game->Step(1);
    EXPECT_EQ(game->Land(), (Rows{"..a", "...", "..."}));
}

TEST_F(Taps, ReachAnObjectBelowAFlyingOrb)
{
    Build({".....", "a..d.", "....."});
    MapMgr::CreatPurificationPowerLogic({0, 1}, MapMgr::GetWorldPosByPoint({0, 1}), 70101, 1);
    Tap({0, 1}, 0);
    EXPECT_EQ(chosen, game->At(0, 1));
}

TEST_F(Taps, MoveAnObjectToAFreeCell)
{
    struct {
        const char* what;
        Rows before;
        Point thing, target;
        Rows after;
    } cases[] = {
        {"one cell", {"a....", ".....", "....."}, {0, 2}, {4, 0}, {".....", ".....", "....a"}},
        {"large things follow the part that was touched",
         {".....", ".....", "b...."},
         {1, 1},
         {4, 2},
         {"...??", "...b?", "....."}},
        {"right behind a large thing", {".....", ".....", "b...a"}, {4, 0}, {2, 1}, {".....", "??a..", "b?..."}},
        {"not onto dead land", {"a..d.", ".....", "....."}, {0, 2}, {3, 2}, {"a..d.", ".....", "....."}},
        {"what is in the way steps aside", {"...s.", "b....", "....."}, {0, 1}, {3, 1}, {}},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        Build(c.before);
        Tap(c.thing);
        game->driver->Wheel(OnScreen(c.target), -1);  // to find a cell further away
        Tap(c.target);
        if (c.after.empty()) {
            EXPECT_EQ(game->At(3, 1)->Id(), 20118);
            EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(10302), 1);
        } else {
            EXPECT_EQ(game->Land(), c.after);
        }
        game.reset();
    }
}

TEST_F(Taps, MoveNothingAfterTheMapWasDraggedOrTheLandHasDied)
{
    Build({"a....", ".....", "....."});
    Tap({0, 2});
    game->driver->Drag(OnScreen({3, 1}), OnScreen({2, 1}));
    Tap({4, 0});
    EXPECT_EQ(game->Land()[0], "a....");

    Tap({0, 2});
    MapMgr::ChangeMapGridStatusToDead({0, 2}, 1);
    Tap({4, 0});
    EXPECT_EQ(game->Land()[0], "a....")
        << "the object moved after its land had died, and would stay grey on living land";
}

TEST_F(Taps, CountAsDoubleOnlyIfTheyAreQuickAndOnTheSameObject)
{
    Build({"s....", "..s..", "....."});
    game->Row<MapObjectData>(10302).destructType = int32_t(DestructType::DestroyedByAlly);
    long before = DoubleTaps();
    Tap({0, 2}, 0.3);
    Tap({0, 2}, 0.1);
    EXPECT_EQ(DoubleTaps() - before, 1);
    Tap({0, 2}, 0.4);  // the third tap begins a new double tap
    Tap({0, 2}, 0.1);
    Tap({2, 1}, 0.1);
    Tap({0, 2}, 0.1);
    EXPECT_EQ(DoubleTaps() - before, 1);
}

TEST_F(Taps, SpareForAMomentWhatTheyHaveUncovered)
{
    constexpr int32_t balloon = 74001;
    Build({"c....", ".cc..", "....."});
    PlayerModel::ChangePlayerData(PlayerDataType::GoldCeiling, 1000);
    MapMgr::AddMapObjectOnPosition(MapMgr::GetWorldPosByPointCenter({1, 1}), balloon);
    Tap({1, 1}, 0.4);
    EXPECT_GT(PlayerData::CurrentGold(), 0) << "the tap missed the balloon";
    for (int tap = 0; tap < 4; tap++) Tap({1, 1}, 0.4);
    EXPECT_EQ(game->Land()[1], ".cc..") << "taps that were meant for the balloon used up the coin below it";
    game->driver->Drag(OnScreen({1, 1}), OnScreen({3, 1}));
    game->Step(1);
    EXPECT_EQ(game->Land()[1], "..cc.") << "the coin could not be dragged at once";
    const engine::Vec2 first = OnScreen({2, 1}), second = OnScreen({3, 1}), inexact = (second - first) * 0.4f;
    game->driver->Tap(first + inexact);
    game->Step(0.1);
    game->driver->Tap(second - inexact);
    game->Step(0.1);
    EXPECT_EQ(game->Land()[1], ".....") << "the tap on the second coin came too soon after the first one";
    MapMgr::AddMapObjectOnPosition(MapMgr::GetWorldPosByPointCenter({0, 2}), balloon);
    for (int tap = 0; tap < 12; tap++) Tap({0, 2}, 0.2);
    EXPECT_EQ(game->Land()[0], ".....") << "quick taps never reach the coin";
}

TEST_F(Taps, NeedAConfirmationIfThePlayerWishes)
{
    Build({"...", ".p.", "..."});
    int used = 0;
    TapResponse::Event_PortalBeClick().Add([&] { used++; });
    GlobalVariable::SetIsConfirmClick(true);
    game->Row<TapEventData>(MapObject::EVENTOBJECT_PORTAL_ID).showTip = true;
    Tap({1, 1});
    EXPECT_TRUE(game->Visible("TapConfirmTip/clickConfirmButton"));
    Tap({5, 5});
    EXPECT_FALSE(game->Visible("TapConfirmTip/clickConfirmButton"));
    Tap({1, 1});
    EXPECT_EQ(used, 0);
    game->driver->Tap("TapConfirmTip/clickConfirmButton");
    EXPECT_EQ(used, 1);
    EXPECT_FALSE(game->Visible("TapConfirmTip/clickConfirmButton"));
}

TEST_F(Taps, OnTheTipOverAnObjectCountForTheObjectAndMoveNothing)
{
    const Rows land{"a....", ".....", "..a.."};
    Build(land);
    MapObject* object = game->At(2, 0);
    const std::string words = "Double-tap to send a dragon";
    object->tip.Show(words, SenceTipEnum::TextAndIcon);
    game->Step(0.5);
    const engine::Vec2 tip = game->driver->PlaceOf("ClickToCollect/icon");  // near the edge
    Tap({0, 2});
    game->driver->Tap(tip);
    game->Step(1);
    EXPECT_EQ(chosen, object);
    for (int more = 0; more < 5; more++) {
        game->driver->Tap(tip);
        game->Step(1.2);
    }
    EXPECT_EQ(taps, 7) << "the next taps hit what lies behind the tip";
    game->Step(5);
    game->driver->Tap(tip);  // on the land behind it, because the tip has disappeared
    game->Step(1);
    EXPECT_EQ(game->Land(), land);

    object->tip.Show(words, SenceTipEnum::TextAndIcon);
    game->Step(0.5);
    game->driver->Drag(tip, OnScreen({0, 0}));
    game->Step(1);
    EXPECT_EQ(game->Land(), land);
}

TEST_F(Taps, OnDeadLandShowWhatItNeeds)
{
    Build({"...", ".d.", "..."});
    game->Cell(1, 1).SetCurPurificationValue(4);
    Tap({1, 1}, 0.1);
    EXPECT_EQ(game->Text("PurifyProgressbar/progressText"), "4/10");
    game->Picture("dead_land");
    game->Step(1.5);
    EXPECT_FALSE(game->Visible("PurifyProgressbar/slider"));

    game->Row<DeadLandData>(1).ignorePure = true;
    Tap({1, 1}, 0.1);
    EXPECT_TRUE(game->Visible("CompletelyDeadTip"));
    game->Picture("dead_land_tip");
}

}  // namespace

TEST(Chest, GlowsWhileItHoldsSomething)
{
    SmallMap game({".....", "..c..", "....."}, {{'c', 40101}});
    MapObject& chest = *game.At(2, 1);
    const engine::Node* light = chest.node->Find("ClickableVFX");
    ASSERT_TRUE(light);
    chest.tap.ClickOutPut();
    EXPECT_TRUE(light->IsActive()) << "the light went out although the chest can be tapped once more";
    chest.tap.ClearClickOutPutTime();
    EXPECT_FALSE(light->IsActive());
}

#include "game/presentation/AnimMgr.h"

#include "engine/scene/Area.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Label.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/FightingTip.h"
#include "game/presentation/SecondlevelTipUI.h"
#include "game/presentation/ThirdLevelTipUI.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/SmallMap.h"

using namespace engine;

namespace {

// What a node looks like some time after an animation began. Before the animation it is at x = 3 and has the scale 1.
struct Moment {
    const char* what;
    void (*start)(Node* node);
    double after;
    float (*read)(const Node& node);
    float expected;
};

float ScaleOf(const Node& node) { return node.Scale().x; }
float HeightOf(const Node& node) { return node.Position().y; }
float PlaceOf(const Node& node) { return node.Position().x; }

const Moment moments[] = {
    {"a breath is deepest half way", [](Node* n) { AnimMgr::PlayBreathAnimation(n, 1.15f, 1); }, 1, ScaleOf, 1.15f},
    {"and goes on", [](Node* n) { AnimMgr::PlayBreathAnimation(n, 1.15f, 1); }, 3, ScaleOf, 1.15f},
    {"floating", [](Node* n) { AnimMgr::PlayFloatingAnimation(n, -30, 30, 0.8f); }, 0.4, HeightOf, -15},
    {"a moving node does not float",
     [](Node* n) {
         AnimMgr::PlayBreathAnimation(n);
         AnimMgr::PlayFloatingAnimation(n, -30, 30, 0.8f);
     },
     0.4, HeightOf, 0},
    {"disappearing ends a breath",
     [](Node* n) {
         AnimMgr::PlayBreathAnimation(n);
         AnimMgr::PlayDisappearAnimation(n);
     },
     0.5, ScaleOf, 0},
    {"a new thing pops", [](Node* n) { AnimMgr::PlayNewbornAnimation(n); }, 0.1, ScaleOf, 1.5f},
    {"and settles", [](Node* n) { AnimMgr::PlayNewbornAnimation(n); }, 1.2, ScaleOf, 1},
    {"a tapped thing swells", [](Node* n) { AnimMgr::PlayClickAnimation(n, 0.8f); }, 0.1, ScaleOf, 0.96f},
    {"and settles at its own size", [](Node* n) { AnimMgr::PlayClickAnimation(n, 0.8f); }, 1.2, ScaleOf, 0.8f},
    {"swells again",
     [](Node* n) {
         n->SetScale(0.8f);
         AnimMgr::PlayClickAnimation(n, 0.8f);
     },
     0.1, ScaleOf, 0.96f},
    {"a group leans in",
     [](Node* n) { AnimMgr::InSituMovement(*n->Add<MapObject>(), {9, 0}, 0.4f, 0.5f, Ease::OutCubic); }, 0.5, PlaceOf,
     3.4f},
    {"swells", [](Node* n) { AnimMgr::InSituMovement(*n->Add<MapObject>(), {9, 0}, 0.4f, 0.5f, Ease::OutCubic); }, 0.5,
     ScaleOf, 1.2f},
    {"and leans back",
     [](Node* n) { AnimMgr::InSituMovement(*n->Add<MapObject>(), {9, 0}, 0.4f, 0.5f, Ease::OutCubic); }, 1, PlaceOf, 3},
    {"a combo ball is pressed", [](Node* n) { AnimMgr::ClickBatterBall(n, {}); }, 0.2, ScaleOf, 0.8f},
    {"and comes back", [](Node* n) { AnimMgr::ClickBatterBall(n, {}); }, 0.4, ScaleOf, 1},
};

TEST(AnimMgr, AnimationsReachTheirValuesInTime)
{
    for (const Moment& moment : moments) {
        SCOPED_TRACE(moment.what);
        TestGame game;
        Node* node = Scene::Root()->AddChild("thing");
        node->SetPosition({3, 0});
        moment.start(node);
        game.Step(moment.after);
        EXPECT_NEAR(moment.read(*node), moment.expected, 0.002);
    }
}

TEST(AnimMgr, NumbersRollToTheirLastValue)
{
    TestGame game;
    auto* text = Scene::Root()->AddChild("text")->Add<Label>();
    AnimMgr::PlayNumberAnimation(text, 0.f, 1.f, 0.5f);
    game.Step(0.5);
    EXPECT_EQ(text->Text(), "100.00%");
    AnimMgr::PlayNumberAnimation(text, 500, 12, 0.5f);
    game.Step(0.5);
    EXPECT_EQ(text->Text(), "12");
}

// ---- map objects

constexpr int32_t flower = 10101;

struct OnMap : testing::Test {
    SmallMap game{{"......", ".a....", "......", "......"}, {{'a', flower}}};
    MapObject& thing = *game.At(1, 2);
};

TEST_F(OnMap, AMovingObjectCannotBeSelectedAndTakesItsCellsDepth)
{
    AnimMgr::PlayMoveAnimation(thing, {0, 0}, {5, 5, 77});
    game.Step(0.2);
    EXPECT_FALSE(thing.isCanBeSelected);
    game.Step(0.1);
    EXPECT_TRUE(thing.isCanBeSelected);
    EXPECT_NEAR(thing.node->Position().x, 5, 0.001);
    EXPECT_NEAR(thing.node->Position().z, 0.03f, 0.001);
}

TEST_F(OnMap, AfterAStoppedMoveTheObjectCanBeSelectedUnlessItMerges)
{
    AnimMgr::PlayMoveAnimation(thing, {0, 0}, {5, 5}).Kill();
    EXPECT_TRUE(thing.isCanBeSelected);

    Tween move = AnimMgr::PlayMoveAnimation(thing, {0, 0}, {5, 5});
    thing.currentMergeState = MergeState::MergeAnimation;
    move.Kill();
    EXPECT_FALSE(thing.isCanBeSelected);
}

TEST_F(OnMap, AMergeGoesOnWhenOneOfItsObjectsIsRemoved)
{
    MapObject* other = MapMgr::AddMapObjectOnGrid({4, 1}, flower);
    int merged = 0;
    AnimMgr::PlayMergeAnimation({2, 3}, {&thing, other}, 0.5f, [&] { merged++; });
    game.Step(0.2);
    MapMgr::RemoveMapObjectEntity(*other);
    game.Step(0.2);
    EXPECT_EQ(merged, 0);
    game.Step(0.1);
    EXPECT_EQ(merged, 1);
    EXPECT_NEAR(thing.node->Position().y, 3, 0.001);
}

TEST_F(OnMap, ADragonFacesItsHomeAsItShrinksIntoIt)
{
    struct {
        float homeX;
        Vec3 scale;
    } cases[] = {{9, {-1, 0.6f, 0.6f}}, {-9, {1, 0.6f, 0.6f}}, {2, {0.6f, 0.6f, 0.6f}}};
    for (const auto& one : cases) {
        thing.node->SetWorldPosition({2, 2});
        thing.node->SetScale(1);
        bool inside = false;
        AnimMgr::PlayEnterHomeAnimation(thing, {one.homeX, 0}, [&] { inside = true; });
        game.Step(0.6);
        EXPECT_TRUE(inside);
        EXPECT_NEAR((thing.node->Scale() - one.scale).Length(), 0, 0.001);
        EXPECT_EQ(thing.node->GetWithin<Drawing>()->Value("_Color").a, 0);
    }
}

TEST_F(OnMap, FloatingObjectsScatterAroundTheFirst)
{
    std::vector<Ref<MapObject>> all{&thing};
    for (int i = 0; i < 20; i++) all.push_back(MapMgr::AddMapObjectOnPosition(Vec3(), flower));
    Vec2 middle = thing.node->WorldPosition().XY();
    AnimMgr::PlayFloatingGeneralAnimatiom(all);
    game.Step(0.2);
    for (const Ref<MapObject>& one : all) {
        float away = (one->node->WorldPosition().XY() - middle).Length();
        EXPECT_GE(away, 0.499f);
        EXPECT_LE(away, 1.501f);
    }
}

// ---- tips

std::vector<std::string> FloatingTips()
{
    std::vector<std::string> texts;
    for (const FirstLevelTip* tip : CommonObjectMgr::FirstLevelTipPool().GetOutPoolList()) {
        texts.push_back(tip->des->Text());
    }
    return texts;
}

TEST(Tips, GainsOfOneFrameShowAsOneSum)
{
    TestGame game;
    AnimMgr::PlayExpFirstLevelTip(5, {1, 1});
    AnimMgr::PlayExpFirstLevelTip(7, {2, 2});
    AnimMgr::PlayMajorfestivalsScoreFirstLevelTip(4, {3, 3});
    AnimMgr::PlayMajorfestivalsScoreFirstLevelTip(-4, {4, 4});
    game.Step(1 / 30.0);
    EXPECT_EQ(FloatingTips(), std::vector<std::string>{"+12"});
    EXPECT_NEAR(CommonObjectMgr::FirstLevelTipPool().GetOutPoolList()[0]->des->node->WorldPosition().x, 4, 0.001);
    game.Step(1);
    EXPECT_EQ(FloatingTips().size(), 1u);
}

TEST(Tips, FloatUpAndReturnToTheirPoolBeforeTheCallback)
{
    struct {
        void (*show)(const std::string&, Vec3, AnimMgr::Callback);
        float rise;
    } cases[] = {{&AnimMgr::PlayFirstLevelTipFromMap, 80}, {&AnimMgr::PlayFirstLevelTipFromUI, 50}};
    for (const auto& one : cases) {
        TestGame game;
        size_t leftAtCallback = 99;
        one.show("+1", {0, 0}, [&] { leftAtCallback = FloatingTips().size(); });
        const Label* text = CommonObjectMgr::FirstLevelTipPool().GetOutPoolList()[0]->des;
        float start = text->node->area->Anchored().y;
        game.Step(1.6);
        EXPECT_EQ(FloatingTips().size(), 1u);
        game.Step(0.1);
        EXPECT_NEAR(text->node->area->Anchored().y - start, one.rise, 0.01);
        EXPECT_EQ(leftAtCallback, 0u);
    }
}

TEST(Tips, WordsOfFurtherTapsDoNotLieOverEachOther)
{
    TestGame game;
    for (const char* words : {"No room", "+1"}) {
        for (float x : {0.f, 1.5f, 5.f}) {  // the first two are as far apart as neighbours
            AnimMgr::PlayFirstLevelTipFromMap(words, {x, 0});
            game.Step(0.1);
        }
    }
    EXPECT_EQ(FloatingTips(), (std::vector<std::string>{"No room", "No room", "+1", "+1", "+1"}));
    AnimMgr::PlayFirstLevelTipFromUI("No room", {});  // when only some things have come out of a loot ball
    EXPECT_EQ(FloatingTips(), (std::vector<std::string>{"+1", "+1", "+1", "No room"}));
}

TEST(Tips, ClearingForgetsCallbacks)
{
    TestGame game;
    bool called = false;
    AnimMgr::PlayFirstLevelTipFromMap("+1", {0, 0}, [&] { called = true; });
    AnimMgr::PlaySecondLevelTip("one");
    AnimMgr::PlayThirdLevelTip("two");
    game.Step(0.5);
    CommonObjectMgr::ClearTip();
    EXPECT_FALSE(game.Visible("secondLevelTip"));
    EXPECT_FALSE(game.Visible("thirdLevelTip"));
    EXPECT_TRUE(FloatingTips().empty());
    game.Step(2);
    EXPECT_FALSE(called);
}

TEST(Tips, ANewTextReplacesTheOldOneAndStaysAsLong)
{
    struct {
        const char* tip;
        void (*show)(const std::string&);
        double seconds;
    } cases[] = {{"secondLevelTip", &AnimMgr::PlaySecondLevelTip, 3},
                 {"thirdLevelTip", &AnimMgr::PlayThirdLevelTip, 1.8}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.tip);
        TestGame game;
        one.show("first");
        game.Step(one.seconds - 0.1);
        one.show("second");
        EXPECT_EQ(game.Text(one.tip), "second");
        game.Step(one.seconds - 0.1);
        EXPECT_TRUE(game.Visible(one.tip));
        game.Step(0.2);
        EXPECT_FALSE(game.Visible(one.tip));
        one.show("third");
        one.show("A text for which slow readers need four seconds");
        game.Step(4);
        EXPECT_TRUE(game.Visible(one.tip));
    }
}

TEST(Tips, TheAnimationOfAClearedTipDoesNotEndTheNextOne)
{
    TestGame game;
    auto shown = [] { return CommonObjectMgr::FightingTipPool().GetOutPoolList().size(); };
    AnimMgr::PlayFightingTipAnimation("-12", AnimMgr::Self_Destruct_Color, {});
    game.Step(0.6);
    AnimMgr::RecycleAllFightingTipList();
    EXPECT_EQ(shown(), 0u);
    AnimMgr::PlayFightingTipAnimation("-7", AnimMgr::Enemy_Destruct_Color, {});
    game.Step(1.1);
    EXPECT_EQ(shown(), 1u);
    game.Step(0.2);
    EXPECT_EQ(shown(), 0u);
}

}  // namespace

#include "engine/input/Gestures.h"
#include "engine/input/Input.h"
#include "engine/scene/HitBox.h"
#include "engine/scene/Scene.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/input/FingerMgr.h"
#include "game/map/input/SceneObjectGestureMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/ThirdLevelTipUI.h"
#include "tests/game/features/raids/Raid.h"

using Model = PlunderInProgressModel;

static Vec2 PlaceOf(const MapObject& dragon)  // on the screen
{
    Vec3 body = dragon.node->GetWithin<engine::HitBox>()->node->WorldPosition();
    return CameraGestureMgr::Instance()->gameCamera->WorldToScreen(body);
}

TEST(Raid, SendsADragonToWhatIsTappedTwice)
{
    Raid game;
    game.Start();
    game.SendAll();
    game.Step(1);
    const auto& sources = MapMgr::MonsterHaverstList();
    auto isFree = [](const MapObject* one) {
        return one->harvest.CanCollected() == CanNoBeCollectedReasonEnum::Normal;
    };
    MapObject* source = *std::find_if(sources.rbegin(), sources.rend(), isFree);
    source->harvest.FindOneMonsterCollect();
    auto isSent = [source](const auto& member) {
        return member.fighter->isPlayerOperate && member.fighter->walk.targetObject.Get() == source;
    };
    EXPECT_EQ(std::ranges::count_if(PlunderMgr::Fight().SquadOf(FightingCamp::PlayerCamp), isSent), 1);
}

TEST(Raid, SendsNoDragonsWhileTheGuardsWakeUp)
{
    Raid game;
    game.Start();
    game.driver->Tap("PlunderInProgressUI/startPlunderButton");
    game.Step(0.1);
    EXPECT_TRUE(CommonObjectMgr::ThirdLevelTip()->node->IsActive()) << "nobody calls for dragons";
    game.driver->Tap(game.driver->PlaceOf("PlunderInProgressUI/allPlunderList_0/choiceButton"));
    game.Step(0.1);
    game.driver->Tap(Vec2{700, 400});
    ASSERT_TRUE(PlunderMgr::TimingPause());
    EXPECT_EQ(game.Text("PlunderInProgressUI/otherTimePeriodText"), "120");
    game.Step(4);
    EXPECT_FALSE(Model::MonsterList()[0]->GoToBattle());
    game.driver->Tap(Vec2{700, 400});
    EXPECT_TRUE(Model::MonsterList()[0]->GoToBattle()) << "the dragon is no longer selected";
}

TEST(Raid, KeepsACardChosenThatIsDroppedWhileTheGuardsWakeUp)
{
    Raid game;
    game.Start();
    game.driver->Hold(game.driver->PlaceOf("allPlunderList_0/choiceButton"), {700, 400});
    Model::EnterBattlePeriod();
    game.Step(0.1);
    ASSERT_TRUE(PlunderMgr::TimingPause());
    game.driver->Release();
    EXPECT_FALSE(Model::MonsterList()[0]->GoToBattle());
    game.Step(4);
    game.driver->Tap(Vec2{700, 400});
    EXPECT_TRUE(Model::MonsterList()[0]->GoToBattle());
}

TEST(Raid, ATouchOnADragonDoesNotStopItsWork)
{
    Raid game;
    game.Start();
    game.SendAll();
    MapObject* dragon = game.FirstHarvester();
    ASSERT_TRUE(dragon);
    game.driver->Tap(PlaceOf(*dragon));
    EXPECT_EQ(SceneObjectGestureMgr::SelectMapObject(), dragon);
    EXPECT_EQ(dragon->CurrentStatus(), StatusName::Collecting);
}

TEST(Raid, AFingerThatRestsOnADragonWhenTheGuardsWakeUpCannotDragIt)
{
    Raid game;
    game.Start();
    game.SendAll();
    MapObject* dragon = game.FirstHarvester();
    ASSERT_TRUE(dragon);
    const Vec2 place = PlaceOf(*dragon);
    game.driver->Hold(place, place);
    ASSERT_EQ(DragObjectMgr::DragObject(), dragon);
    Model::EnterBattlePeriod();
    ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
    engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerMove, .place = place + Vec2(80, 40)});
    EXPECT_FALSE(dragon->IsDraged());
}

TEST(Raid, IsNotGivenUpByATapMeantForTheFreeWayHome)
{
    Raid game;
    game.Start();
    const Vec2 home = game.driver->PlaceOf("PlunderInProgressUI/returnButton");
    Model::EnterSafetyPeriod();
    game.driver->Tap(home);
    game.Step(1.5);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::PlunderSettlementUI));
    game.driver->Tap(home);
    EXPECT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
}

TEST(Raid, SendsNoDragonsWhileASecondFingerSelectsMore)
{
    using Kind = engine::InputEvent::Kind;
    Raid game;
    game.Start();
    engine::Input::Handle({.kind = Kind::PointerDown, .finger = 1, .place = {700, 400}});
    for (const char* card : {"allPlunderList_0/choiceButton", "allPlunderList_1/choiceButton"}) {
        const Vec2 place = game.driver->PlaceOf(card);
        for (Kind kind : {Kind::PointerDown, Kind::PointerUp}) {
            engine::Input::Handle({.kind = kind, .finger = 2, .place = place});
        }
        game.Step(0.5);
    }
    EXPECT_FALSE(Model::MonsterList()[0]->GoToBattle());
    engine::Input::Handle({.kind = Kind::PointerDown, .finger = 2, .place = {600, 400}});
    for (size_t i : {0, 1}) EXPECT_TRUE(Model::MonsterList()[i]->GoToBattle());
}

TEST(Raid, SendsNoDragonsWhileTheRightMouseButtonMovesTheMap)
{
    using Kind = engine::InputEvent::Kind;
    Raid game;
    game.Start();
    game.driver->Tap("PlunderInProgressUI/allPlunderList_0/dragImage");
    const Vec3 before = CameraGestureMgr::Instance()->CameraPosition();
    engine::Input::Handle({.kind = Kind::PointerDown, .button = 2, .place = {700, 400}});
    engine::Input::Handle({.kind = Kind::PointerMove, .place = {600, 500}});
    engine::Input::Handle({.kind = Kind::PointerUp, .button = 2, .place = {600, 500}});
    EXPECT_NE(CameraGestureMgr::Instance()->CameraPosition(), before);
    EXPECT_EQ(Model::PlunderProgressState(), PlunderInProgressUIState::ObservationPeriod) << "the raid has begun";
    game.driver->Tap(Vec2{700, 400});
    EXPECT_TRUE(Model::MonsterList()[0]->GoToBattle()) << "the dragon is no longer selected";
}

TEST(Raid, LetsASecondFingerTouchNoCardWhileOneIsDragged)
{
    using Kind = engine::InputEvent::Kind;
    Raid game;
    game.Start();
    const Vec2 land{700, 400}, card = game.driver->PlaceOf("allPlunderList_0/choiceButton"),
                               other = game.driver->PlaceOf("allPlunderList_1/choiceButton");
    auto touch = [](int finger, Kind kind, Vec2 place) {
        engine::Input::Handle({.kind = kind, .finger = finger, .place = place});
    };
    auto drag = [&](int finger, Vec2 from) {
        touch(finger, Kind::PointerDown, from);
        for (Vec2 place : {land + Vec2(0, 50), land}) touch(finger, Kind::PointerMove, place);
    };
    drag(1, card);
    drag(2, other);
    touch(2, Kind::PointerUp, land);
    EXPECT_FALSE(Model::MonsterList()[1]->GoToBattle());
    for (Kind kind : {Kind::PointerDown, Kind::PointerUp}) touch(2, kind, other);
    EXPECT_FALSE(game.Visible("allPlunderList_1/choiceImage"));
    touch(1, Kind::PointerUp, land);
    EXPECT_TRUE(Model::MonsterList()[0]->GoToBattle());
    drag(2, other);
    touch(2, Kind::PointerUp, land);
    EXPECT_TRUE(Model::MonsterList()[1]->GoToBattle()) << "the card stays locked";
}

TEST(Raid, SendsNoDragonWhoseCardThePlayerHoldsWhenHeIsCalledAway)
{
    Raid game;
    game.Start();
    auto loseFocus = [] {  // as GameLoop does
        engine::Scene::Focus(false);
        engine::Input::Handle({.kind = engine::InputEvent::Kind::FocusLost});
    };
    auto pressRightButton = [] {
        engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerDown, .button = 2, .place = {700, 400}});
        engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerUp, .button = 2, .place = {700, 400}});
    };
    const std::function<void()> calls[] = {loseFocus, [&] { game.driver->Press(engine::Key::Escape); },
                                           pressRightButton};
    const Vec2 card = game.driver->PlaceOf("allPlunderList_0/iconImage");
    for (const auto& call : calls) {
        SCOPED_TRACE(&call - calls);
        game.driver->Hold(card, {700, 400});
        call();
        game.Step(0.1);
        engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerMove, .place = {700, 410}});
        EXPECT_EQ(game.driver->PlaceOf("allPlunderList_0/iconImage"), card);
        game.driver->Release();
        EXPECT_FALSE(Model::MonsterList()[0]->GoToBattle());
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::QuitGameUI));
        engine::Scene::Focus(true);
    }
}

TEST(Raid, LetsThePlayerUseNothingOnTheMapUntilTheBattleIsOver)
{
    Raid game;
    game.Start();
    game.SendAll();
    auto canUse = [](const MapObject* thing) { return FingerMgr::JugeObjectStateInGrid(*thing); };
    EXPECT_TRUE(canUse(MapMgr::MonsterHaverstList().front()));
    Model::EnterBattlePeriod();
    EXPECT_FALSE(canUse(MapMgr::MonsterHaverstList().front()));
    ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
    game.Tap("PlunderInProgressUI/retreatButton");
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
    game.Step(6);
    game.driver->Press(engine::Key::Escape);
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderUI); }));
    EXPECT_TRUE(canUse(MapMgr::GetAllMonster().front())) << "after a defeat the player's own island stays locked";
}

TEST(Raid, ASecondFingerPutsDownTheDragonThatTheFirstOneHolds)
{
    Raid game;
    game.Start();
    game.SendAll();
    game.Step(1);
    MapObject* held = nullptr;
    for (const auto& member : PlunderMgr::Fight().SquadOf(FightingCamp::PlayerCamp)) {
        if (held && held->IsDraged()) break;
        Vec2 from = PlaceOf(*member.fighter);
        game.driver->Release();
        game.driver->Hold(from, from + Vec2(80, 40));
        held = DragObjectMgr::DragObject();
    }
    ASSERT_TRUE(held && held->IsDraged());
    constexpr int another = 3;  // 1 and 2 are the buttons of the mouse
    engine::Gestures::Down(another, {500, 500});
    engine::Gestures::Up(another, {500, 500});
    game.driver->Release();
    game.Step(1);
    EXPECT_FALSE(held->IsDraged());
    EXPECT_NE(held->CurrentStatus(), StatusName::Drag);
    EXPECT_FALSE(DragObjectMgr::StartResponse());
}

#include "engine/desktop/Device.h"
#include "engine/input/Gestures.h"
#include "engine/input/Input.h"
#include "engine/scene/Layers.h"
#include "engine/scene/MeshView.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/ClickObjectMgr.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/map/tiles/Sea.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

// A wide island on which fingers move the map and the things on it.
class Fingers : public testing::Test {
protected:
    using Kind = engine::InputEvent::Kind;

    Fingers() : game(Rows(), {{'a', 20101}})
    {
        Camera().Init(2, {-40, -40, 80, 80});
        Camera().ScaleCameraInstant(4);
        Camera().MoveCameraInstant(MapMgr::GetWorldPosByPointCenter({2, 17}));
    }
    static std::vector<std::string> Rows()
    {
        std::vector<std::string> rows(20, std::string(20, '.'));
        rows[0][0] = 'a';
        return rows;
    }
    static CameraGestureMgr& Camera() { return *CameraGestureMgr::Instance(); }
    void Turn(float notches) { game.driver->Wheel(OnScreen({1, 18}), notches); }
    static void Touch(int finger, Kind kind, engine::Vec2 place)
    {
        engine::Input::Handle({.kind = kind, .finger = finger, .place = place});
    }

    void DragWithFinger(Point from, Point to, double seconds)
    {
        Touch(1, Kind::PointerDown, OnScreen(from));
        for (float way : {0.5f, 1.f}) {
            Touch(1, Kind::PointerMove, engine::Lerp(OnScreen(from), OnScreen(to), way));
            game.Step(seconds / 2);
        }
    }

    static engine::Button* AddButton()
    {
        engine::Node* button =
            engine::Scene::Root()->AddChild("canvas")->Add<engine::Canvas>()->node->AddChild("button");
        button->MakeArea().SetAnchored({400, 200});
        return button->Add<engine::Button>();
    }

    SmallMap game;
};

TEST_F(Fingers, FlickTheMapUnlessTheyRestedFirst)
{
    for (double rest : {0., 0.5}) {
        game.driver->Hold(OnScreen({2, 17}), OnScreen({3, 16}), 0.2);
        game.Step(rest);
        engine::Vec3 before = Camera().CameraPosition();
        game.driver->Release();
        game.Step(1);
        EXPECT_EQ(Camera().CameraPosition() != before, rest == 0) << rest;
    }
}

TEST_F(Fingers, FlickTheMapAsFarWithAMouseThatReportsEachPixel)
{
    std::vector<float> glides;
    for (int moves : {1, 40}) {  // in each frame
        engine::Vec2 place = OnScreen({2, 17});
        engine::Input::Handle({.kind = Kind::PointerDown, .place = place});
        for (int frame = 0; frame < 3; frame++) {
            for (int move = 0; move < moves; move++) {
                place.x += 40 / float(moves);
                engine::Input::Handle({.kind = Kind::PointerMove, .place = place});
            }
            game.Step(1 / 30.0);
        }
        const float before = Camera().CameraPosition().x;
        game.driver->Release();
        game.Step(1);
        glides.push_back(before - Camera().CameraPosition().x);
    }
    EXPECT_GT(glides[0], 0);
    EXPECT_NEAR(glides[0], glides[1], 0.01f);
}

TEST_F(Fingers, TakeNothingWhenTheyStopTheGlidingMap)
{
    for (double pause : {0.1, 1.}) {
        game.driver->Drag(OnScreen({2, 17}), OnScreen({3, 16}), 0.2);
        game.Step(pause);
        game.driver->Tap(OnScreen({0, 19}));
        EXPECT_EQ(ClickObjectMgr::ChoiceMapObject() == game.At(0, 19), pause == 1) << pause;
    }
}

TEST_F(Fingers, TakeATallObjectByItsTopNotTheOneBehind)
{
    constexpr int32_t tree = 20212;
    MapMgr::AddMapObjectOnGrid({5, 15}, 20101);
    const MapObject* tall = MapMgr::AddMapObjectOnGrid({2, 12}, tree);
    game.Step(1);
    const engine::Rect seen = engine::WorldBounds(*tall->EntityNode());
    Camera().MoveCameraInstant(engine::Vec3(seen.Middle()));  // so that no finger reaches the screen's edge
    const engine::Vec2 crown = Camera().gameCamera->WorldToScreen({seen.Middle().x, seen.Max().y - 0.5f});
    game.driver->Tap(crown);
    EXPECT_EQ(ClickObjectMgr::ChoiceMapObject(), tall);
    game.driver->Drag(crown, OnScreen({4, 12}));
    game.Step(1);
    EXPECT_EQ(tall->StaticPos(), Point(4, 12)) << "the tree did not go to the cell below the finger";
}

TEST_F(Fingers, MoveAnObjectToTheCellOverWhichItsPictureReaches)
{
    const engine::Vec3 side = MapMgr::GetWorldPosByPointCenter({0, 19}) + engine::Vec3(0.3f, 0.7f);
    game.driver->Drag(Camera().gameCamera->WorldToScreen(side), OnScreen({1, 19}));
    game.Step(1);
    EXPECT_TRUE(game.At(1, 19));
}

TEST_F(Fingers, LeaveAnObjectOnItsCellWhenTheySlipWhileTheyTapItsEdge)
{
    const engine::Vec2 toNextCell = OnScreen({1, 19}) - OnScreen({0, 19});
    // Cells from the middle of the object's own, and pixels.
    for (auto [pressed, slip] : {std::pair(0.45f, 25.f), {0.36f, 25.f}, {0.45f, 40.f}}) {
        const engine::Vec2 edge = OnScreen({0, 19}) + toNextCell * pressed;
        game.driver->Drag(edge, edge + toNextCell * (slip / toNextCell.Length()), 0.2);
        game.Step(1);
        EXPECT_EQ(game.At(0, 19) != nullptr, slip == 25) << pressed << ", " << slip;
    }
}

TEST(FingersBesideTheLand, DrawTheObjectOneCellNearerAtATime)
{
    SmallMap game({"~~~~~~~~",  //
                   "~~~....~",  //
                   "a......#",  //
                   "..~~~..#",  //
                   "..~~~~~~"},
                  {{'a', 20101}});
    CameraGestureMgr& camera = *CameraGestureMgr::Instance();
    camera.Init(2, {-40, -40, 80, 80});
    camera.ScaleCameraInstant(12);
    camera.MoveCameraInstant(MapMgr::GetWorldPosByPointCenter({4, 2}));
    const MapObject* held = game.At(0, 2);
    game.driver->Hold(OnScreen({0, 2}), OnScreen({1, 2}));
    // Each place of the finger, and where the object is then.
    const std::pair<Point, Point> places[] = {{{4, 4}, {2, 2}}, {{5, 4}, {3, 2}}, {{6, 3}, {6, 3}}, {{9, 1}, {6, 3}},
                                              {{7, 1}, {6, 2}}, {{7, 0}, {6, 1}}, {{2, 0}, {5, 1}}, {{3, 0}, {5, 1}}};
    for (auto [finger, object] : places) {
        engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerMove, .place = OnScreen(finger)});
        game.Step(0.4);
        EXPECT_EQ(held->node->Position().XY(), MapMgr::GetWorldPosByPoint(object).XY()) << finger.ToString();
    }
    game.driver->Release();
    game.Step(1);
    EXPECT_EQ(game.At(5, 1), held);
}

TEST_F(Fingers, KeepWhatTheyHoldWhileTheWheelTurns)
{
    constexpr int32_t withoutZoom = 2;  // the chapter whose map fits the screen
    MapObject* object = game.At(0, 19);
    Point from(0, 19);
    for (int32_t chapter : {0, withoutZoom}) {
        MapMgr::SetCurrentChapterIndex(chapter);
        game.driver->Hold(OnScreen(from), OnScreen(from + Point::southEast));
        Turn(-1);
        game.Step(0.5);
        from = MapMgr::GetPointByWorldPos(Camera().gameCamera->ScreenToWorld(engine::Input::PointerPlace()));
        game.driver->Release();
        game.Step(1);
        EXPECT_EQ(game.At(from.x, from.y), object) << chapter;
        EXPECT_FALSE(DragObjectMgr::StartResponse());
    }
}

TEST_F(Fingers, ZoomWithTheWheelToThePointer)
{
    const engine::Vec2 pointer = OnScreen({3, 18});
    const auto seen = [&] { return Camera().gameCamera->ScreenToWorld(pointer); };
    const engine::Vec3 before = seen();
    for (float notches : {2, -1, 3}) {
        game.driver->Wheel(pointer, notches);
        EXPECT_LT((seen() - before).Length(), 0.01f) << notches;
    }
    game.driver->Wheel(pointer, 100);
    const engine::Vec3 closest = Camera().CameraPosition();
    game.driver->Wheel(pointer, 1);
    game.Step(1);
    EXPECT_EQ(Camera().CameraPosition(), closest) << "the map creeps at the limit";

    Camera().Init(2, {before.x - 9, before.y - 9, 18, 18});
    for (float notches : {-1, -1, -5, -100}) {
        game.driver->Wheel(pointer, notches);
        EXPECT_EQ(Camera().CorrectPosition(Camera().CameraPosition()), Camera().CameraPosition()) << notches;
    }
}

TEST_F(Fingers, LeaveTheMapToTheArrowKeysUnlessSomethingElseHoldsIt)
{
    auto way = [&] {
        const engine::Vec3 before = Camera().CameraPosition();
        engine::Input::Handle({.kind = Kind::KeyDown, .key = engine::Key::Up});
        game.Step(0.5);
        engine::Input::Handle({.kind = Kind::KeyUp, .key = engine::Key::Up});
        game.Step(0.1);
        return (Camera().CameraPosition() - before).XY();
    };
    EXPECT_GT(way().y, 1);
    game.Show("ModifyNameUI");
    EXPECT_EQ(way(), engine::Vec2()) << "the map moves behind a window";
    UIMgr::HideUI("ModifyNameUI");
    engine::Node* field = AddButton()->node->AddChild("field");
    field->MakeArea();
    field->Add<engine::InputField>()->Focus();
    EXPECT_EQ(way(), engine::Vec2()) << "the map moves while the player writes";
    field->Destroy();
    bool isFree = false;
    CameraGestureMgr::Event_CheckTutorailOver().Set(&Camera(), [&] { return isFree; });
    EXPECT_EQ(way(), engine::Vec2()) << "the map leaves the place that a lesson shows";
    isFree = true;
    EXPECT_GT(way().y, 1);
}

TEST_F(Fingers, PutDownWhatTheyHoldWhenAnotherJoinsThem)
{
    MapObject* object = game.At(0, 19);
    DragWithFinger({0, 19}, {0, 18}, 1);
    engine::Button* button = AddButton();  // the second finger may touch anything, even a button
    Touch(2, Kind::PointerDown, game.driver->PlaceOf("button"));
    game.Step(1);
    EXPECT_EQ(game.At(0, 18), object);
    EXPECT_EQ(object->CurrentStatus(), StatusName::Idle);
    for (int finger : {1, 2}) Touch(finger, Kind::PointerUp, game.driver->PlaceOf("button"));
    button->node->Destroy();

    DragWithFinger({0, 18}, {1, 18}, 1);
    Touch(2, Kind::PointerDown, OnScreen({1, 18}));
    game.Step(1);
    EXPECT_EQ(game.At(1, 18), object);
    for (int finger : {1, 2}) Touch(finger, Kind::PointerUp, OnScreen({1, 18}));
    game.driver->Drag(OnScreen({1, 18}), OnScreen({2, 17}), 1);
    game.Step(1);
    EXPECT_EQ(game.At(2, 17), object);
}

TEST_F(Fingers, PutBackWhatTheyHoldWhenTheDragIsBrokenOff)
{
    constexpr int32_t large = 20118, dragon = 50103;
    game.Row<MergeEventData>(20101) = {.id = 20101, .targetID = 20102};
    for (Point cell : {Point(4, 17), Point(5, 17)}) MapMgr::AddMapObjectOnGrid(cell, 20101);
    MapObject* pushed = MapMgr::AddMapObjectOnGrid({4, 16}, 20103);
    const std::pair<MapObject*, Point> things[] = {
        {MapMgr::AddMapObjectOnGrid({2, 17}, 20101), {3, 17}},  // would merge with the two beside it
        {MapMgr::AddMapObjectOnGrid({1, 14}, large), {4, 16}},
        {MapMgr::AddMapObjectOnPosition(Point(0, 17), dragon), {2, 19}},
        {TrophyBallMgr::AddTrophyBall(Point(0, 15), {20101}), {2, 15}}};
    game.Step(1);
    Camera().ScaleCameraInstant(6);
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"Escape", [&] { game.driver->Press(engine::Key::Escape); }},
        {"the right button",
         [&] {
             for (Kind kind : {Kind::PointerDown, Kind::PointerUp}) {
                 engine::Input::Handle({.kind = kind, .button = 2, .place = engine::Input::PointerPlace()});
             }
         }},
        {"a drop on a button",
         [&] {
             engine::Button* button = AddButton();
             button->node->area->SetAnchored({400, -200});  // where nothing would merge
             engine::Input::Handle({.kind = Kind::PointerMove, .place = game.driver->PlaceOf("button")});
             game.driver->Release();
             button->node->Parent()->Destroy();
         }},
        {"another program", [] { engine::Input::Handle({.kind = Kind::FocusLost}); }},
        {"a panel that opens by itself",
         [&] {
             game.Show("MailUI");
             UIMgr::HideUI("MailUI");
         }},
        {"rewards",
         [] {
             CommonObjectMgr::GetObjectCtrl()->ShowUI({});
             CommonObjectMgr::GetObjectCtrl()->Clear();
         }},
    };
    for (const auto& [way, breakOff] : ways) {
        for (auto [thing, over] : things) {
            SCOPED_TRACE(engine::Format("{0}: {1}", way, thing->Id()));
            things[2].first->ai.ResetIdleTimer();  // the dragon stays where it is
            const engine::Vec3 before = thing->node->Position();
            const engine::Vec3 body = engine::Vec3(engine::WorldBounds(*thing->EntityNode()).Middle());
            game.driver->Hold(Camera().gameCamera->WorldToScreen(body), OnScreen(over), 1);
            ASSERT_TRUE(thing->IsDraged());
            breakOff();
            game.Step(0.5);
            EXPECT_LT((thing->node->Position() - before).XY().Length(), 0.01f);
            EXPECT_FALSE(UIMgr::IsOpen(UIDef::QuitGameUI));
            const engine::Vec3 view = Camera().CameraPosition();
            engine::Input::Handle({.kind = Kind::PointerMove, .place = OnScreen({3, 19})});
            game.driver->Release();
            game.Step(0.5);
            EXPECT_LT((thing->node->Position() - before).XY().Length(), 0.01f) << "the finger still holds it";
            EXPECT_EQ(Camera().CameraPosition(), view);
            EXPECT_EQ(pushed->node->Position().XY(), MapMgr::GetWorldPosByPoint({4, 16}).XY());
        }
    }
    game.driver->Press(engine::Key::Escape);
    EXPECT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::QuitGameUI); })) << "the hand is empty";
}

TEST_F(Fingers, MergeWhatLooksLikeMergingAlsoWhenTheyLetGoOnAButton)
{
    game.Row<MergeEventData>(20101) = {.id = 20101, .targetID = 20102};
    for (Point cell : {Point(2, 17), Point(4, 17), Point(5, 17)}) MapMgr::AddMapObjectOnGrid(cell, 20101);
    game.Step(1);
    AddButton();
    game.driver->Hold(OnScreen({2, 17}), game.driver->PlaceOf("button"), 1);
    game.driver->Release();
    game.Step(2);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20102), 1);
}

TEST_F(Fingers, PutBackNothingOnLandThatHasDiedMeanwhile)
{
    const MapObject* object = game.At(0, 19);
    game.driver->Hold(OnScreen({0, 19}), OnScreen({2, 18}), 1);
    game.Cell(0, 19).SetStatus(MapGridState::UnlockButDead);
    game.driver->Press(engine::Key::Escape);
    game.Step(1);
    EXPECT_TRUE(object->IsPurified());
    EXPECT_FALSE(game.At(0, 19));
}

TEST_F(Fingers, PutDownWhatTheyHoldOverACellThatDies)
{
    GlobalVariable::SetGameState(GameState::LevelModel);
    const MapObject* object = game.At(0, 19);
    game.driver->Hold(OnScreen({0, 19}), OnScreen({2, 18}), 1);
    game.Cell(2, 18).Vegetation()->polluteTarget.BecomesDeathTrap(1);
    EXPECT_FALSE(object->IsDraged());
    EXPECT_EQ(game.At(2, 18), object);
    EXPECT_EQ(game.Cell(2, 18).Status(), MapGridState::UnlockButDead);
}

TEST_F(Fingers, LeaveInPlaceTheObjectOnWhichTheirPinchBegins)
{
    const MapObject* object = game.At(0, 19);
    DragWithFinger({0, 19}, {1, 18}, 0.1);
    EXPECT_TRUE(object->IsDraged());
    Touch(2, Kind::PointerDown, OnScreen({3, 17}));
    game.Step(1);
    EXPECT_EQ(game.At(0, 19), object);
}

TEST_F(Fingers, KeepWhatTheyDragFromAMergeAndDragNothingThatMerges)
{
    game.Row<MergeEventData>(20101) = {.id = 20101, .targetID = 20102};
    game.Row<MergeEventData>(20102) = {.id = 20102, .targetID = 20103};
    for (bool isDraggedBefore : {true, false}) {
        for (Point cell : {Point(2, 17), Point(2, 18), Point(2, 19)}) MapMgr::AddMapObjectOnGrid(cell, 20101);
        for (Point cell : {Point(3, 17), Point(4, 17)}) MapMgr::AddMapObjectOnGrid(cell, 20102);
        game.Step(1);
        const MapObject& touched = *game.At(3, 17);
        ObjectDrop::AnimationOverCheckMerge(*game.At(2, 17));  // the result merges on with the two beside it
        game.Step(0.3);
        engine::Input::Handle({.kind = Kind::PointerDown, .place = OnScreen({3, 17})});
        if (!isDraggedBefore) game.Step(0.3);
        engine::Input::Handle({.kind = Kind::PointerMove, .place = OnScreen({4, 15})});
        game.Step(0.3);
        EXPECT_EQ(touched.IsDraged(), isDraggedBefore);
        game.driver->Release();
        game.Step(1);
        EXPECT_EQ(game.At(2, 17)->Id(), isDraggedBefore ? 20102 : 20103);
        for (Point cell : {Point(2, 17), Point(4, 15), Point(4, 17)}) {
            if (MapObject* rest = game.At(cell.x, cell.y)) MapMgr::RemoveMapObjectEntity(*rest);
        }
    }
}

TEST_F(Fingers, MoveTheMapWithTheRightButtonAndTheWheelWhateverLiesBelow)
{
    AddButton()->node->SetLayer(engine::NodeLayers().Number("UIInGame"));  // like the signs over locked land
    const engine::Vec2 sign = game.driver->PlaceOf("button");
    for (engine::Vec2 from : {OnScreen({0, 19}), sign}) {
        const engine::Vec3 before = Camera().CameraPosition();
        engine::Input::Handle({.kind = Kind::PointerDown, .button = 2, .place = from});
        engine::Input::Handle({.kind = Kind::PointerMove, .place = from + engine::Vec2(0, 60)});
        engine::Input::Handle({.kind = Kind::PointerUp, .button = 2, .place = from + engine::Vec2(0, 60)});
        game.Step(1);
        EXPECT_LT(Camera().CameraPosition().y, before.y);
    }
    EXPECT_TRUE(game.At(0, 19));
    game.driver->Wheel(sign, 1);
    EXPECT_LT(Camera().OrthographicSize(), 4);
}

TEST_F(Fingers, MoveAndZoomTheMapAsFarInEachWindow)
{
    for (engine::Vec2 screen : {engine::Vec2{1334, 750}, {960, 1080}, {3840, 2160}}) {
        engine::Device::Get().screen = screen;
        Camera().Init(2, {-40, -40, 80, 80});
        Camera().ScaleCameraInstant(4);
        game.Step(0.1);
        const engine::Vec2 from = screen / 2, to = from + screen / 8;
        const engine::Vec3 below = Camera().gameCamera->ScreenToWorld(from);
        engine::Input::Handle({.kind = Kind::PointerDown, .button = 2, .place = from});
        engine::Input::Handle({.kind = Kind::PointerMove, .place = to});
        EXPECT_LT((Camera().gameCamera->ScreenToWorld(to) - below).Length(), 0.01f) << screen.x;
        engine::Input::Handle({.kind = Kind::PointerUp, .button = 2, .place = to});
        game.driver->Wheel(to, 1);
        EXPECT_NEAR(Camera().OrthographicSize(), 3.79f, 0.01f) << screen.x;
    }
}

TEST_F(Fingers, ZoomTheMapInPairsAndLeaveItWhereItIs)
{
    Camera().MoveCameraInstant({-100, 0, 0});  // at the edge the map moves only one way
    const engine::Vec3 before = Camera().CameraPosition();
    game.driver->Pinch(Camera().gameCamera->PixelSize() / 2, 100, 700);
    EXPECT_LT(Camera().OrthographicSize(), 4);
    EXPECT_EQ(Camera().CameraPosition(), before);
}

TEST_F(Fingers, PressAButtonWhileAnotherDragsTheMap)
{
    engine::Vec2 pressedAt;
    AddButton()->click.Add([&] { pressedAt = engine::Input::PointerPlace(); });
    const engine::Vec2 from = OnScreen({2, 17}), there = game.driver->PlaceOf("button");
    Touch(1, Kind::PointerDown, from);
    Touch(1, Kind::PointerMove, from + engine::Vec2(0, 50));
    for (Kind kind : {Kind::PointerDown, Kind::PointerUp}) Touch(2, kind, there);
    EXPECT_EQ(pressedAt, there);
    const engine::Vec3 before = Camera().CameraPosition();
    Touch(1, Kind::PointerMove, from + engine::Vec2(0, 100));
    game.Step(0.1);
    EXPECT_LT(Camera().CameraPosition().y, before.y);
}

TEST_F(Fingers, LeaveTheMapBehindAPanelWhereItIs)
{
    game.Show("MailUI");
    const engine::Vec2 from = game.driver->PlaceOf("MailUI"), aside{100, 0};
    const engine::Vec3 before = Camera().CameraPosition();
    for (int finger : {1, 2}) Touch(finger, Kind::PointerDown, from);
    Touch(2, Kind::PointerMove, from + aside);
    Touch(2, Kind::PointerUp, from + aside);
    Touch(1, Kind::PointerMove, from - aside);
    game.Step(0.1);
    EXPECT_EQ(Camera().CameraPosition(), before);
}

TEST_F(Fingers, MoveTheMapOnceTheirPinchHasLeftAButton)
{
    AddButton();
    const engine::Vec2 from = game.driver->PlaceOf("button");
    const engine::Vec3 before = Camera().CameraPosition();
    Touch(1, Kind::PointerDown, from);
    Touch(2, Kind::PointerDown, from - engine::Vec2(600, 0));
    for (float way : {20, 200, 300}) {
        Touch(1, Kind::PointerMove, from - engine::Vec2(way, 0));
        game.Step(0.1);
    }
    EXPECT_GT(Camera().CameraPosition().x, before.x);
}

TEST_F(Fingers, MoveTheMapWhenOneOfThemStaysAfterAPinch)
{
    const engine::Vec2 middle = Camera().gameCamera->PixelSize() / 2, aside{100, 0}, up{0, 100};
    for (Kind kind : {Kind::PointerDown, Kind::PointerMove}) {
        const engine::Vec2 away = kind == Kind::PointerDown ? aside : aside * 2;
        Touch(1, kind, middle - away);
        Touch(2, kind, middle + away);
    }
    game.Step(0.1);
    Touch(2, Kind::PointerUp, middle + aside * 2);
    const engine::Vec3 before = Camera().CameraPosition();
    Touch(1, Kind::PointerMove, middle - aside * 2 + up);
    game.Step(0.1);
    EXPECT_LT(Camera().CameraPosition().y, before.y);
}

TEST_F(Fingers, FlickTheMapAfterAPinchOnlyIfOneOfThemGoesOnDragging)
{
    const engine::Vec2 middle = Camera().gameCamera->PixelSize() / 2, aside{100, 0};
    for (int frames : {2, 10}) {  // between the first finger that is lifted and the last
        for (int finger : {1, 2}) Touch(finger, Kind::PointerDown, middle);
        Touch(2, Kind::PointerMove, middle + aside);
        game.Step(0.1);
        Touch(2, Kind::PointerUp, middle + aside);
        engine::Vec2 last = middle;
        for (int frame = 0; frame < frames; frame++) {
            Touch(1, Kind::PointerMove, last += {0, 5});
            game.Step(1 / 30.0);
        }
        const engine::Vec3 before = Camera().CameraPosition();
        Touch(1, Kind::PointerUp, last);
        game.Step(1);
        EXPECT_EQ(Camera().CameraPosition() != before, frames == 10) << frames;
    }
}

TEST_F(Fingers, MoveNothingWhenTheyDragAFixedObject)
{
    game.Row<MapObjectData>(20101).canDrag = false;
    game.Build();
    game.Step(1);
    const engine::Vec3 before = Camera().CameraPosition();
    game.driver->Drag(OnScreen({0, 19}), OnScreen({0, 19}) + engine::Vec2(0, -30));
    game.Step(1);
    EXPECT_EQ(Camera().CameraPosition(), before);
}

TEST_F(Fingers, ScrollOnWhileTheyRestAtTheEdge)
{
    MapObject* object = game.At(0, 19);
    engine::Vec2 edge = OnScreen({2, 17});
    edge.x = float(Camera().gameCamera->PixelSize().x) - 2;
    game.driver->Hold(OnScreen({0, 19}), edge);
    game.Step(0.4);
    float before = Camera().gameCamera->ScreenToWorld(edge).x;
    game.Step(1);
    game.driver->Release();
    game.Step(1);
    EXPECT_GT(object->node->Position().x, before + 1);
}

TEST_F(Fingers, ScrollNoMoreOnTheirWayBackFromTheEdge)
{
    engine::Vec2 edge = OnScreen({2, 17});
    edge.x = float(Camera().gameCamera->PixelSize().x) - 2;
    game.driver->Hold(OnScreen({0, 19}), edge);
    game.Step(0.5);
    const engine::Vec3 before = Camera().CameraPosition();
    for (float back : {5.f, 10.f, 15.f}) {
        engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerMove, .place = edge - engine::Vec2(back, 0)});
        game.Step(0.2);
    }
    EXPECT_EQ(Camera().CameraPosition(), before);
}

TEST_F(Fingers, ScrollNothingWhenTheyOnlyPickUpAnObjectAtTheEdge)
{
    const engine::Vec3 place = MapMgr::GetWorldPosByPointCenter({0, 19});
    Camera().MoveCameraInstant(place + engine::Vec3(0, 3.5f));  // 47 canvas units above the lower edge
    const engine::Vec2 taken = OnScreen({0, 19});
    for (auto [moved, scrolls] : {std::pair(20.f, false), std::pair(-20.f, true)}) {
        const engine::Vec3 before = Camera().CameraPosition();
        game.driver->Hold(taken, taken + engine::Vec2(0, moved));
        game.Step(1);
        EXPECT_EQ(Camera().CameraPosition() != before, scrolls) << moved;
        game.driver->Release();
        game.Step(1);
    }
}

TEST_F(Fingers, ScrollAtTheScreensEdgesOnTheIslandAndInChapters)
{
    engine::Vec2 pixels = Camera().gameCamera->PixelSize();
    game.driver->Hold({pixels.x / 2, pixels.y - 60}, {pixels.x / 2, pixels.y - 60});
    const std::pair<GameState, bool> modes[] = {{GameState::MainSceneMode, true},
                                                {GameState::PlunderMode, false},
                                                {GameState::LevelModel, true},
                                                {GameState::ChooseLevelMode, false},
                                                {GameState::MainSceneMode, true}};
    engine::Vec3 band;
    for (auto [mode, hasBands] : modes) {
        GlobalVariable::SetGameState(mode);
        EXPECT_EQ(CameraGestureMgr::CheckCanMoveCamer(band), hasBands) << int(mode);
    }

    // When the window gets wider, the bands in which a finger scrolls the map stay at its edges.
    engine::Device::Get().screen.x = pixels.x * 2;
    game.Step(0.1);
    for (auto [x, isEdge] : {std::pair(pixels.x * 2 - 5, true), std::pair(pixels.x * 1.5f - 5, false)}) {
        game.driver->Release();
        game.driver->Hold({x, pixels.y / 2}, {x, pixels.y / 2});
        EXPECT_EQ(CameraGestureMgr::CheckCanMoveCamer(band), isEdge) << x;
    }
}

TEST_F(Fingers, ScrollNoMoreOnceTheDraggedObjectIsGone)
{
    engine::Vec2 edge = OnScreen({2, 17});
    edge.x = float(Camera().gameCamera->PixelSize().x) - 2;
    game.driver->Hold(OnScreen({0, 19}), edge);
    DragObjectMgr::SetDragObject(nullptr);
    game.Step(0.4);
    engine::Vec3 before = Camera().CameraPosition();
    game.Step(1);
    EXPECT_EQ(Camera().CameraPosition(), before);
}

TEST_F(Fingers, KeepABallInSightThatTheyDragOutOfTheWindow)
{
    const engine::Camera& camera = *Camera().gameCamera;
    const engine::Rect wholeMap = camera.Visible();
    Camera().Init(2, wholeMap);
    const MapObject* ball = TrophyBallMgr::AddTrophyBall(Camera().CameraPosition(), {20101});
    game.Step(1);
    const engine::Vec2 from = camera.WorldToScreen(engine::Vec3(engine::WorldBounds(*ball->EntityNode()).Middle()));
    game.driver->Drag(from, from + engine::Vec2(3000, 0), 0.1);
    game.Step(1);
    EXPECT_TRUE(wholeMap.Overlaps(engine::WorldBounds(*ball->EntityNode())));
}

TEST_F(Fingers, KeepTheViewWithinItsRangeWhateverShapeTheWindowTakes)
{
    Camera().MoveCameraInstant({-100, 0, 0});
    engine::Device::Get().screen.x *= 2;
    game.Step(0.1);
    engine::Vec3 place = Camera().CameraPosition();
    EXPECT_EQ(place, Camera().CorrectPosition(place));
}

TEST_F(Fingers, NeverShowTheWaterEndInAWideWindow)
{
    engine::Device::Get().screen.x *= 3;
    game.Step(0.1);
    engine::Rect seen = Camera().gameCamera->Visible();
    engine::Rect water = Camera().gameCamera->node->GetWithin<Sea>()->node->Get<engine::MeshView>()->WorldBounds();
    EXPECT_LE(water.x, seen.x);
    EXPECT_GE(water.Max().x, seen.Max().x);
}

TEST_F(Fingers, EndAPinchThatZoomedInTooFarEvenOverAPanel)
{
    using Phase = engine::Gesture::Phase;
    engine::Gestures::Event_Pinch().Raise({.phase = Phase::Started, .fingers = 2});
    engine::Gestures::Event_Pinch().Raise({.phase = Phase::Updated, .fingers = 2, .pinched = 5000});
    EXPECT_LT(Camera().OrthographicSize(), Camera().minOrthographicSize);
    game.Show("MailUI");
    engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerMove, .place = game.driver->PlaceOf("MailUI")});
    engine::Gestures::Event_Pinch().Raise({.phase = Phase::Ended, .fingers = 1});
    game.Step(1);
    EXPECT_EQ(Camera().OrthographicSize(), Camera().minOrthographicSize);
}

TEST_F(Fingers, ZoomBackInWhileTheViewStillReturnsFromTooFar)
{
    Camera().Init(2, {-40, -5, 80, 10});
    game.driver->Pinch(Camera().gameCamera->PixelSize() / 2, 700, 100);
    EXPECT_GT(Camera().OrthographicSize(), Camera().maxOrthographicSize);
    game.Step(0.1);
    Turn(5);
    float size = Camera().OrthographicSize();
    EXPECT_LT(size, Camera().maxOrthographicSize);
    game.Step(1);
    EXPECT_EQ(Camera().OrthographicSize(), size);
}

}  // namespace

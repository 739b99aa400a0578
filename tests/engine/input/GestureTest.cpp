#include "engine/input/Gestures.h"

#include "engine/desktop/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Pointer.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

class GestureTest : public testing::Test {
protected:
    GestureTest()
    {
        auto note = [this](const char* name) {
            return [this, name](const Gesture& gesture) {
                constexpr const char* phases[] = {"+", "", "-"};
                said += std::string(name) + phases[int(gesture.phase)] + " ";
                pinched += gesture.pinched;
                moved += gesture.moved;
            };
        };
        Gestures::Event_FingerDown().Add(note("down"));
        Gestures::Event_FingerUp().Add(note("up"));
        Gestures::Event_Drag().Add(note("drag"));
        Gestures::Event_Pinch().Add(note("pinch"));
        Gestures::Event_LongPress().Add(note("long"));
    }
    void Mouse(InputEvent::Kind kind, Vec2 place, int button = 1)
    {
        Input::Handle({.kind = kind, .button = button, .place = place});
    }
    void Touch(InputEvent::Kind kind, int finger, Vec2 place)
    {
        Input::Handle({.kind = kind, .finger = finger, .place = place});
    }

    TestGame game;
    std::string said;
    float pinched = 0;
    Vec2 moved;
};

TEST_F(GestureTest, ATouchThatClosesAWindowDoesNotReachTheMap)
{
    game.Show("MailUI");
    Node* window = game.driver->Find("MailUI/background");
    window->GetOrAdd<PointerEvents>()->down.Add([](const Pointer&) { UIMgr::HideUI("MailUI"); });
    const Vec2 place = game.driver->PlaceOf("MailUI/background");
    Mouse(InputEvent::Kind::PointerDown, place);
    Mouse(InputEvent::Kind::PointerUp, place);
    EXPECT_FALSE(UIMgr::IsOpen("MailUI"));
    EXPECT_EQ(said, "");
}

TEST_F(GestureTest, ATapMaySlipAndADragEndsBeforeTheFingerIsUp)
{
    constexpr int mouse = 0, finger = 1;
    constexpr Vec2 small{800, 450}, usual{1334, 750};
    Camera& map = *Scene::Root()->AddChild("Map")->Add<Camera>();
    Gestures::LookThrough(&map);
    struct {
        int pointer;
        Vec2 window;
        float shownHeight, slip;  // half the height of the land in view, in world units
    } const taps[] = {{mouse, usual, 6, 15}, {mouse, usual, 15, 9}, {mouse, small, 15, 9}, {finger, small, 15, 15}};
    for (const auto& [pointer, window, shownHeight, slip] : taps) {
        Device::Get().screen = window;
        map.size = shownHeight;
        for (float further : {0, 2}) {
            said.clear();
            Touch(InputEvent::Kind::PointerDown, pointer, {100, 100});
            Touch(InputEvent::Kind::PointerMove, pointer, {100 + slip + further, 100});
            Touch(InputEvent::Kind::PointerUp, pointer, {100 + slip + further, 100});
            EXPECT_EQ(said, further ? "down+ drag+ drag- up- " : "down+ up- ") << pointer << window.x << shownHeight;
        }
    }
    Gestures::LookThrough(nullptr);
    said.clear();
    moved = {};
    Mouse(InputEvent::Kind::PointerDown, {100, 100});
    Mouse(InputEvent::Kind::PointerMove, {117, 100});
    Mouse(InputEvent::Kind::PointerMove, {120, 100});
    Mouse(InputEvent::Kind::PointerUp, {120, 100});
    EXPECT_EQ(said, "down+ drag+ drag drag- up- ");
    EXPECT_EQ(moved, Vec2(20, 0));
}

TEST_F(GestureTest, TwoFingersPinchAndTheWheelIsAWholePinch)
{
    game.driver->Pinch({600, 375}, 100, 160, 0.1);
    EXPECT_EQ(pinched, 60);
    EXPECT_EQ(said, "down+ down+ pinch+ pinch pinch pinch- up- up- ");
    said.clear();
    pinched = 0;
    Input::Handle({.kind = InputEvent::Kind::Wheel, .place = {10, 10}, .wheel = {0, 1}});
    EXPECT_EQ(said, "pinch+ pinch pinch- ");
    EXPECT_EQ(pinched, 40);
}

TEST_F(GestureTest, GesturesEndWhenTheWindowLosesTheFocus)
{
    Mouse(InputEvent::Kind::PointerDown, {100, 100});
    game.Step(1);
    Mouse(InputEvent::Kind::PointerMove, {200, 100});
    Input::Handle({.kind = InputEvent::Kind::FocusLost});
    EXPECT_EQ(said, "down+ long+ drag+ drag- up- ");
    said.clear();
    for (int finger : {1, 2}) Touch(InputEvent::Kind::PointerDown, finger, {100, 100});
    Input::Handle({.kind = InputEvent::Kind::FocusLost});
    for (int finger : {1, 2}) Touch(InputEvent::Kind::PointerMove, finger, {200, 100});
    Mouse(InputEvent::Kind::PointerDown, {300, 100});
    for (int finger : {1, 2}) Touch(InputEvent::Kind::PointerUp, finger, {200, 100});
    EXPECT_EQ(said, "down+ down+ up- up- down+ ");
}

TEST_F(GestureTest, APanelIsLetGoAfterTheLastMovement)
{
    game.Show("MailUI");
    Node* window = game.driver->Find("MailUI/background");
    window->GetOrAdd<PointerEvents>()->up.Add([this](const Pointer&) { said += "let go "; });
    const Vec2 place = game.driver->PlaceOf("MailUI/background");
    for (int finger : {0, 1}) {
        said.clear();
        Touch(InputEvent::Kind::PointerDown, finger, place);
        Touch(InputEvent::Kind::PointerMove, finger, place + Vec2(100, 0));
        Touch(InputEvent::Kind::PointerUp, finger, place + Vec2(100, 0));
        EXPECT_EQ(said, "down+ drag+ let go drag- up- ") << finger;
    }
}

TEST_F(GestureTest, ATouchThatIsAlsoReportedAsAMouseIsOneFinger)
{
    constexpr int mouse = 0, finger = 1;
    for (auto [first, second] : {std::pair(mouse, finger), std::pair(finger, mouse)}) {
        said.clear();
        for (int one : {first, second}) Touch(InputEvent::Kind::PointerDown, one, {100, 100});
        for (int one : {first, second}) Touch(InputEvent::Kind::PointerMove, one, {200, 100});
        for (int one : {first, second}) Touch(InputEvent::Kind::PointerUp, one, {200, 100});
        EXPECT_EQ(said, "down+ drag+ drag- up- ") << first;
    }
}

}  // namespace

#include "engine/desktop/Window.h"

#include <SDL2/SDL.h>

#include <csignal>

#include "engine/assets/Files.h"
#include "engine/core/Game.h"
#include "engine/desktop/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/ui/InputField.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

// These tests use SDL's "dummy" driver, which needs no screen.
class Windows : public testing::Test {
protected:
    void SetUp() override { SDL_setenv("SDL_VIDEODRIVER", "dummy", 1); }
    void TearDown() override { unsetenv("SDL_VIDEODRIVER"); }

    Game game;
};

TEST_F(Windows, TranslateSdlEventsIntoInputEvents)
{
    auto window = Window::Open("test", {800, 400});
    ASSERT_TRUE(window);
    EXPECT_EQ(Device::ScreenSize(), (Vec2{800, 400}));
    window->Poll([](const InputEvent&) {});

    SDL_Event press{};
    press.type = SDL_MOUSEBUTTONDOWN;
    press.button.button = SDL_BUTTON_RIGHT;
    press.button.x = 100;
    press.button.y = 50;
    SDL_Event key{};
    key.type = SDL_KEYDOWN;
    key.key.keysym.sym = SDLK_q;
    SDL_Event cyrillic{};
    cyrillic.type = SDL_KEYDOWN;
    cyrillic.key.keysym = {.scancode = SDL_SCANCODE_C, .sym = 0x441};
    SDL_Event unknown{};
    unknown.type = SDL_KEYDOWN;
    unknown.key.keysym.sym = SDLK_MEDIASELECT;
    SDL_Event text{};
    text.type = SDL_TEXTINPUT;
    SDL_strlcpy(text.text.text, "龙", sizeof(text.text.text));
    SDL_Event composition{};  // of more than the 31 bytes that a usual event has room for
    composition.type = SDL_TEXTEDITING_EXT;
    composition.editExt.text = SDL_strdup("一条小龙在岛上合成三个蛋");
    SDL_Event moves[2]{};
    for (SDL_Event& move : moves) move.type = SDL_MOUSEMOTION;
    moves[1].motion.x = 200;
    SDL_Event close{};
    close.type = SDL_QUIT;
    std::vector<InputEvent> events;
    auto take = [&](const InputEvent& event) { events.push_back(event); };
    // SDL 3 cannot put texts into its queue, nor what happens to a window.
    for (const SDL_Event* event : {&press, &key, &cyrillic, &unknown, &text, &composition})
        window->Handle(*event, take);
    for (SDL_Event* event : {&moves[0], &moves[1], &close}) SDL_PushEvent(event);
    window->Poll(take);
    using Kind = InputEvent::Kind;
    ASSERT_EQ(events.size(), 7u);
    EXPECT_EQ(events[0].kind, Kind::PointerDown);
    EXPECT_EQ(events[0].button, 2);
    EXPECT_EQ(events[0].place, (Vec2{100, 350}));
    EXPECT_EQ(events[1].key, Key::Q);
    EXPECT_EQ(events[2].key, Key::C);
    EXPECT_EQ(events[3].text, "龙");
    EXPECT_EQ(events[4].kind, Kind::Composition);
    EXPECT_EQ(events[4].text, "一条小龙在岛上合成三个蛋");
    EXPECT_EQ(events[5].place, (Vec2{200, 400})) << "the first of two movements counts";
    EXPECT_EQ(events[6].kind, Kind::Close);
}

TEST_F(Windows, GiveEachFingerTheSmallestFreeNumber)
{
    auto window = Window::Open("test", {800, 400});
    ASSERT_TRUE(window);
    window->Poll([](const InputEvent&) {});
    constexpr std::pair<uint32_t, int64_t> touches[] = {
        {SDL_FINGERDOWN, 70}, {SDL_FINGERDOWN, 71}, {SDL_FINGERUP, 70}, {SDL_FINGERMOTION, 71}, {SDL_FINGERDOWN, 72}};
    for (auto [type, id] : touches) {
        SDL_Event event{};
        event.tfinger = {.type = type, .fingerId = id, .x = 0.5f, .y = 0.25f};
        SDL_PushEvent(&event);
    }
    std::vector<int> numbers;
    window->Poll([&](const InputEvent& event) {
        numbers.push_back(event.finger);
        EXPECT_EQ(event.place, (Vec2{400, 300}));
    });
    EXPECT_EQ(numbers, (std::vector{1, 2, 1, 2, 1}));
}

TEST_F(Windows, FinishAComposedWordWhenThePlayerClicks)
{
    TestGame game;
    Templates::Read("panel Typing\n  input name 0 0 300 60\n", "test");
    auto* field = game.Show("Typing")->GetWithin<InputField>();
    field->Focus();
    auto window = Window::Open("test");
    SDL_Event composed{}, click{}, sent{};
    composed.type = SDL_TEXTEDITING;
    SDL_strlcpy(composed.edit.text, "龙", sizeof(composed.edit.text));
    click.type = SDL_MOUSEBUTTONDOWN;
    sent.type = SDL_TEXTINPUT;
    SDL_strlcpy(sent.text.text, "龙", sizeof(sent.text.text));
    const std::pair<SDL_Event*, const char*> steps[] = {
        {&composed, ""}, {&click, "龙"}, {&sent, "龙"}, {&composed, "龙"}, {&sent, "龙龙"}};
    for (const auto& [event, text] : steps) {
        window->Handle(*event, Input::Handle);
        EXPECT_EQ(field->Text(), text);
    }
}

TEST_F(Windows, CopyASelectedTextWithSuperAndKeepIt)
{
    TestGame game;
    Templates::Read("panel Typing\n  input name 0 0 300 60 text=Maria\n", "test");
    auto* field = game.Show("Typing")->GetWithin<InputField>();
    field->Focus();
    auto window = Window::Open("test");
    Device::SetClipboard("");
    SDL_Event super{}, letter{}, typed{};
    super.type = letter.type = SDL_KEYDOWN;
    super.key.keysym.sym = SDLK_LGUI;
    letter.key.keysym.sym = SDLK_c;
    typed.type = SDL_TEXTINPUT;
    typed.text.text[0] = 'c';
    for (const SDL_Event* event : {&super, &letter, &typed}) window->Handle(*event, Input::Handle);
    EXPECT_EQ(field->Text(), "Maria");
    EXPECT_EQ(Device::Clipboard(), "Maria");
}

TEST_F(Windows, LetGoOfShiftAfterTyping)
{
    auto window = Window::Open("test");
    Device::SetTyping(Rect{});
    window->Poll(Input::Handle);
    Input::Handle({.kind = InputEvent::Kind::KeyDown, .key = Key::Shift});
    Device::SetTyping({});
    window->Poll(Input::Handle);
    EXPECT_FALSE(Input::IsHeld(Key::Shift)) << "an input method may have used up the release";
}

TEST_F(Windows, OpenInTheSizeInWhichTheyWereLeft)
{
    ScratchFolder settings;
    Files::SetFolders({.persistent = settings.Path()});
    Window::Open("test", {900, 500})->StoreShape();
    auto window = Window::OpenAsLeft("test");
    EXPECT_EQ(Device::ScreenSize(), (Vec2{900, 500}));
}

TEST_F(Windows, FillTheScreenWithF11AlsoAtTheNextStart)
{
    ScratchFolder settings;
    Files::SetFolders({.persistent = settings.Path()});
    auto window = Window::Open("test", {900, 500});
    SDL_Event key{};
    key.type = SDL_KEYDOWN;
    key.key.keysym.sym = SDLK_F11;
    SDL_PushEvent(&key);
    for (int i = 0; i < 2; i++) window->Poll([](const InputEvent&) {});  // the second call reports the new size
    EXPECT_GT(Device::ScreenSize().x, 900);
    window->StoreShape();
    window.reset();
    window = Window::OpenAsLeft("test");
    EXPECT_EQ(Device::ScreenSize(), (Vec2{900, 500})) << "the size of the window is forgotten";
    window->Poll([](const InputEvent&) {});
    EXPECT_GT(Device::ScreenSize().x, 900);
}

TEST_F(Windows, StayOnTheScreenThatTheyFilledWhenTheirOwnIsUnplugged)
{
    auto window = Window::Open("test", {900, 500});
    SDL_Event key{}, moved{};
    key.type = SDL_KEYDOWN;
    key.key.keysym.sym = SDLK_F11;
    moved.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MOVED, .data1 = 5000};
    for (const SDL_Event* event : {&key, &moved, &key}) window->Handle(*event, [](const InputEvent&) {});
    SDL_Window* shown = nullptr;
    for (uint32_t id = 1; !shown; id++) shown = SDL_GetWindowFromID(id);
    int x = 0, y = 0;
    SDL_GetWindowPosition(shown, &x, &y);
    EXPECT_EQ(x, 5000);
    EXPECT_GT(y, 0) << "the title bar is above the screen";
}

TEST_F(Windows, FillTheScreenWithAltAndEnterWithoutPressingAButton)
{
    auto window = Window::Open("test", {900, 500});
    SDL_Event key{};
    key.type = SDL_KEYDOWN;
    key.key.keysym = {.sym = SDLK_RETURN, .mod = KMOD_LALT};
    SDL_PushEvent(&key);
    for (int i = 0; i < 2; i++) {  // the second call reports the new size
        window->Poll([](const InputEvent& event) { EXPECT_NE(event.key, Key::Enter); });
    }
    EXPECT_GT(Device::ScreenSize().x, 900);
}

TEST_F(Windows, CloseWithTheTerminal)
{
    std::signal(SIGHUP, SIG_DFL);  // the tests may have been started with nohup
    auto window = Window::Open("test");
    std::raise(SIGHUP);
    bool closes = false;
    window->Poll([&](const InputEvent& event) { closes |= event.kind == InputEvent::Kind::Close; });
    EXPECT_TRUE(closes);
}

TEST_F(Windows, WithoutADisplayTheLogSaysSoInOneLine)
{
    SDL_setenv("SDL_VIDEODRIVER", "none of them", 1);
    EXPECT_FALSE(Window::Open("test"));
    EXPECT_EQ(TestLog::Lines().size(), 1u);
    EXPECT_TRUE(TestLog::Contains("there is no display"));
}

}  // namespace

#include "engine/desktop/Window.h"

#include <libnotify/notify.h>
#include <SDL.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>

#include "engine/assets/Picture.h"
#include "engine/assets/Settings.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/SdlPainter.h"
#include "engine/desktop/SdlSound.h"
#include "engine/desktop/SoftPainter.h"
#include "engine/desktop/X11.h"
#include "engine/input/Input.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Font.h"
#include "engine/ui/InputField.h"

namespace engine {
namespace {

constexpr std::string_view widthKey = "WindowWidth", heightKey = "WindowHeight", maximisedKey = "WindowMaximised",
                           fullScreenKey = "WindowFullScreen", screenKey = "WindowScreen";

bool IsSoftware(SDL_Renderer* renderer)
{
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    if (info.flags & SDL_RENDERER_SOFTWARE) return true;  // SDL 3 makes such a renderer although another was wanted
    if (std::string_view(info.name).find("opengl") == std::string_view::npos) return false;
    using GetString = const unsigned char* (*)(unsigned);
    auto get = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    constexpr unsigned rendererName = 0x1F01;  // GL_RENDERER
    auto* name = get ? reinterpret_cast<const char*>(get(rendererName)) : nullptr;
    if (!name) return false;
    for (const char* software : {"llvmpipe", "softpipe", "SwiftShader", "Software Rasterizer"}) {
        if (std::strstr(name, software)) return true;
    }
    return false;
}

// Whether the machine has a real graphics card. Without one, SoftPainter is faster than OpenGL rendered in software.
// The check loads the graphics driver, which would stay in memory, so a child process does it.
bool HasCard()
{
    pid_t asking = fork();
    if (asking == 0) {
        alarm(5);  // ends this process if the driver hangs
        SDL_Window* window = nullptr;
        if (SDL_Init(SDL_INIT_VIDEO) == 0) window = SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_HIDDEN);
        SDL_Renderer* renderer = window ? SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED) : nullptr;
        _exit(renderer && !IsSoftware(renderer) ? 0 : 1);
    }
    int result = 0;
    return asking < 0 || (waitpid(asking, &result, 0) == asking && result == 0);
}

// The text that SDL has allocated for its caller.
std::string Take(char* text)
{
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

Key KeyOf(const SDL_Keysym& pressed)
{
    const SDL_Keycode code = pressed.sym;
    if (code >= SDLK_a && code <= SDLK_z) return Key(int(Key::A) + code - SDLK_a);
    if (code >= SDLK_0 && code <= SDLK_9) return Key(int(Key::Digit0) + code - SDLK_0);
    if (code >= SDLK_F1 && code <= SDLK_F12) return Key(int(Key::F1) + code - SDLK_F1);
    static constexpr struct {
        SDL_Keycode code;
        Key key;
    } others[] = {
        {SDLK_ESCAPE, Key::Escape},     {SDLK_AC_BACK, Key::Escape},
        {SDLK_RETURN, Key::Enter},      {SDLK_KP_ENTER, Key::Enter},
        {SDLK_TAB, Key::Tab},           {SDLK_SPACE, Key::Space},
        {SDLK_DELETE, Key::Delete},     {SDLK_BACKSPACE, Key::Backspace},
        {SDLK_INSERT, Key::Insert},     {SDLK_HOME, Key::Home},
        {SDLK_END, Key::End},           {SDLK_PAGEUP, Key::PageUp},
        {SDLK_PAGEDOWN, Key::PageDown}, {SDLK_LEFT, Key::Left},
        {SDLK_RIGHT, Key::Right},       {SDLK_UP, Key::Up},
        {SDLK_DOWN, Key::Down},         {SDLK_LSHIFT, Key::Shift},
        {SDLK_RSHIFT, Key::Shift},      {SDLK_LCTRL, Key::Control},
        {SDLK_RCTRL, Key::Control},     {SDLK_LGUI, Key::Control},
        {SDLK_RGUI, Key::Control},      {SDLK_LALT, Key::Alt},
        {SDLK_RALT, Key::Alt},          {SDLK_PLUS, Key::Plus},
        {SDLK_KP_PLUS, Key::Plus},      {SDLK_MINUS, Key::Minus},
        {SDLK_KP_MINUS, Key::Minus},
    };
    for (const auto& other : others) {
        if (other.code == code) return other.key;
    }
    // With Cyrillic or Greek letters, for example, Control+C is the key that has the C on other keyboards.
    const bool isForeign = code > 127 && pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    return isForeign ? Key(int(Key::A) + pressed.scancode - SDL_SCANCODE_A) : Key::None;
}

}  // namespace

// Without a display SDL may use its driver "offscreen" or "dummy", which shows nothing. That counts as a display only
// if SDL_VIDEODRIVER is set.
static bool HasDisplay()
{
    if (SDL_Init(SDL_INIT_VIDEO) != 0) return false;
    const char* driver = SDL_GetCurrentVideoDriver();
    if (getenv("SDL_VIDEODRIVER") || !driver ||
        (driver != std::string("offscreen") && driver != std::string("dummy"))) {
        return true;
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return false;
}

constexpr int titleBar = 40;

static Vec2 Fit(Vec2 size, Vec2 room) { return size * std::min({1.0f, room.x / size.x, (room.y - titleBar) / size.y}); }

static Vec2 FitOnScreen(Vec2 wanted, int screen)
{
    Vec2 size = wanted == Vec2{} ? Vec2{1334, 750} : wanted;
    SDL_Rect room;
    // Some window managers say only of the first screen how much of it is free. SDL then finds no room on the others.
    if (SDL_GetDisplayUsableBounds(screen, &room) != 0 || SDL_RectEmpty(&room)) return size;
    // The first window fills most of the screen's height, so that people with weak eyes can read it on a notebook, too.
    if (wanted == Vec2{}) size = size * std::max(float(room.h) / 850, 1.0f);
    return Fit(size, {float(room.w), float(room.h)});
}

// SDL turns SIGINT and SIGTERM into a Close event. The game has to save at these ends of the program, too.
static void WatchOtherEnds()
{
    // The terminal in which the game was started is closed. After nohup this ends nothing.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    // The display is lost, for example because the player logs out. Xlib would call exit.
    using Handler = int (*)(void*);
    auto set =
        reinterpret_cast<Handler (*)(Handler)>(SDL_LoadFunction(SDL_LoadObject("libX11.so.6"), "XSetIOErrorHandler"));
    if (!set) return;
    set([](void*) -> int {
        Device::Quit();
        std::_Exit(1);
    });
}

std::unique_ptr<Window> Window::Open(const std::string& title, Vec2 size, int screen)
{
    const bool hasCard = HasCard();  // first, because its child process could not share a display that is already open
    // Under this name the desktop lists what keeps the screen awake and what plays sound.
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
    if (!HasDisplay()) {
        Log::Error("No window can be opened, for there is no display");
        return nullptr;
    }
    // Otherwise KDE would switch off the effects of the whole desktop while the window is open.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    screen = std::clamp(screen, 0, SDL_GetNumVideoDisplays() - 1);
    size = FitOnScreen(size, screen);
    const int middle = SDL_WINDOWPOS_CENTERED_DISPLAY(screen);
    SDL_Window* window = SDL_CreateWindow(title.c_str(), middle, middle, int(size.x), int(size.y),
                                          SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) {
        Log::Error(std::string("No window can be opened: ") + SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    constexpr uint32_t ways = SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC;
    SDL_Renderer* renderer = hasCard ? SDL_CreateRenderer(window, -1, ways) : nullptr;
    // Otherwise SDL would show the frames of SoftPainter through OpenGL rendered in software, its only way on Wayland.
    const bool isWayland = SDL_GetCurrentVideoDriver() == std::string("wayland");
    if (!renderer && !isWayland) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    // The click that brings the window to the front counts as a click in the game, too.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // Otherwise SDL would report the first finger as a mouse, too.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    // Otherwise SDL would cut what an input method shows after ten Chinese characters.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    // In a smaller window letters would be too small to read.
    SDL_SetWindowMinimumSize(window, 800, 360);
    WatchOtherEnds();
    return std::unique_ptr<Window>(new Window(window, renderer));
}

std::unique_ptr<Window> Window::OpenAsLeft(const std::string& title)
{
    const Vec2 size{Settings::GetFloat(widthKey), Settings::GetFloat(heightKey)};
    auto window = Open(title, size, Settings::GetInt(screenKey));
    if (!window) return window;
    window->isMaximised = Settings::GetInt(maximisedKey);
    if (Settings::GetInt(fullScreenKey)) {
        window->SwitchFullScreen();
    } else if (window->isMaximised) {
        SDL_MaximizeWindow(window->window);
    }
    return window;
}

void Window::SwitchFullScreen()
{
    if (!(SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN)) {
        SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
        return;
    }
    SDL_Rect screen{int(corner.x), int(corner.y), 0, 0}, now;
    SDL_GetWindowSize(window, &screen.w, &screen.h);
    SDL_SetWindowFullscreen(window, 0);
    SDL_GetWindowPosition(window, &now.x, &now.y);
    SDL_GetWindowSize(window, &now.w, &now.h);
    // Many window managers put the window back on its old screen, even if that has been unplugged meanwhile.
    if (!SDL_HasIntersection(&screen, &now)) {
        const Vec2 size = Fit(ownSize, {float(screen.w), float(screen.h)});
        SDL_RestoreWindow(window);  // a maximised window cannot be moved
        SDL_SetWindowSize(window, int(size.x), int(size.y));
        SDL_SetWindowPosition(window, screen.x, screen.y + titleBar);
    }
    if (isMaximised) SDL_MaximizeWindow(window);
}

void Window::StoreShape() const
{
    Settings::Set(fullScreenKey, int32_t((SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN) != 0));
    Settings::Set(maximisedKey, int32_t(isMaximised));
    Settings::Set(widthKey, ownSize.x);
    Settings::Set(heightKey, ownSize.y);
    Settings::Set(screenKey, int32_t(SDL_GetWindowDisplayIndex(window)));
    Settings::Save();
}

void Window::ShowError(const std::string& title, const std::string& text)
{
    Log::Error(text);
    if (HasDisplay()) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

Window::Window(SDL_Window* window, SDL_Renderer* renderer) : window(window), renderer(renderer)
{
    MakePainter();
    ReadSize();
    Device::SetServices({[](const std::string& address) { SDL_OpenURL(address.c_str()); },
                         [] { return Take(SDL_GetClipboardText()); },
                         [](const std::string& text) { SDL_SetClipboardText(text.c_str()); },
                         [this](const std::string& text) { Notify(text); }});
    SDL_StopTextInput();
}

void Window::MakePainter()
{
    if (renderer) {
        painter = std::make_unique<SdlPainter>(renderer);
    } else {
        auto soft = std::make_unique<SoftPainter>();
        sheet = &soft->Screen();
        painter = std::move(soft);
    }
}

Window::~Window()
{
    Device::SetServices({});
    painter.reset();
    if (renderer) SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::SetIcon(const Picture& picture)
{
    icon = std::make_shared<const Picture>(picture);
    auto* pixels = const_cast<Pixel*>(icon->Pixels().data());
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels, icon->Width(), icon->Height(), 32,
                                                              icon->Width() * 4, SDL_PIXELFORMAT_RGBA32);
    if (surface) SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

// A thread waits for the desktop's notification service, which may be slow or missing.
void Window::Notify(const std::string& text) const
{
    std::thread([title = std::string(SDL_GetWindowTitle(window)), text, icon = icon] {
        static std::mutex turn;  // libnotify has no locks
        std::lock_guard lock(turn);
        notify_init(title.c_str());
        NotifyNotification* notification = notify_notification_new(title.c_str(), text.c_str(), nullptr);
        if (icon) {
            auto* pixels = reinterpret_cast<const guchar*>(icon->Pixels().data());
            GdkPixbuf* image = gdk_pixbuf_new_from_data(pixels, GDK_COLORSPACE_RGB, true, 8, icon->Width(),
                                                        icon->Height(), icon->Width() * 4, nullptr, nullptr);
            notify_notification_set_image_from_pixbuf(notification, image);
            g_object_unref(image);
        }
        notify_notification_show(notification, nullptr);
        g_object_unref(notification);
    }).detach();
}

void Window::ReadSize()
{
    int width = 0, tall = 0, pixelsWide = 0, pixelsTall = 0;
    SDL_GetWindowSize(window, &width, &tall);
    SDL_GetWindowSizeInPixels(window, &pixelsWide, &pixelsTall);
    // With some versions of SDL, this surface has fewer pixels than the window on a dense Wayland screen.
    if (SDL_Surface* surface = renderer ? nullptr : SDL_GetWindowSurface(window)) {
        pixelsWide = surface->w;
        pixelsTall = surface->h;
    }
    if (width <= 0 || tall <= 0 || pixelsWide <= 0 || pixelsTall <= 0) return;
    pixelsEach = {float(pixelsWide) / float(width), float(pixelsTall) / float(tall)};
    height = float(pixelsTall);
    // SDL's own flag gets lost when a maximised window is minimised and restored, but then the size does not change.
    const uint32_t flags = SDL_GetWindowFlags(window);
    if (!(flags & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MINIMIZED))) {
        isMaximised = flags & SDL_WINDOW_MAXIMIZED;
        if (!isMaximised) ownSize = {float(width), float(tall)};
    }
    Device::Facts& facts = Device::Get();
    facts.screen = {float(pixelsWide), float(pixelsTall)};
    float density = 0;
    if (SDL_GetDisplayDPI(std::max(SDL_GetWindowDisplayIndex(window), 0), &density, nullptr, nullptr) == 0) {
        facts.density = density;
    }
}

// ---- events

Vec2 Window::Place(int x, int y) const { return {float(x) * pixelsEach.x, height - float(y) * pixelsEach.y}; }

// The number of a finger on a touchscreen, from 1 on: the smallest free one, so both taps of a double tap have the
// same. 0 for a finger on a touchpad, which moves the mouse.
int Window::NumberOf(const SDL_TouchFingerEvent& touch)
{
    if (SDL_GetTouchDeviceType(touch.touchId) > SDL_TOUCH_DEVICE_DIRECT) return 0;
    const std::optional<int64_t> id = touch.fingerId, none;
    auto finger = std::ranges::find(fingers, touch.type == SDL_FINGERDOWN ? none : id);
    if (finger == fingers.end()) return 0;
    *finger = touch.type == SDL_FINGERUP ? none : id;
    return int(finger - fingers.begin()) + 1;
}

std::optional<InputEvent> Window::Translate(const SDL_Event& event)
{
    using Kind = InputEvent::Kind;
    InputEvent to{};
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button > SDL_BUTTON_RIGHT) return {};  // buttons at the side of the mouse
            to.kind = event.type == SDL_MOUSEBUTTONDOWN ? Kind::PointerDown : Kind::PointerUp;
            to.button = event.button.button == SDL_BUTTON_RIGHT ? 2 : event.button.button == SDL_BUTTON_MIDDLE ? 3 : 1;
            to.place = Place(event.button.x, event.button.y);
            if (to.button == 3 && to.kind == Kind::PointerDown && typing && typing->Contains(to.place)) {
                to.kind = Kind::Text;
                to.text = Take(SDL_GetPrimarySelectionText());
            }
            return to;
        case SDL_MOUSEMOTION:
            to.kind = Kind::PointerMove;
            to.place = Place(event.motion.x, event.motion.y);
            return to;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            to.kind = event.type == SDL_FINGERDOWN ? Kind::PointerDown
                      : event.type == SDL_FINGERUP ? Kind::PointerUp
                                                   : Kind::PointerMove;
            to.finger = NumberOf(event.tfinger);
            if (to.finger == 0) return {};
            to.place = Vec2{event.tfinger.x, 1 - event.tfinger.y} * Device::ScreenSize();
            return to;
        case SDL_MOUSEWHEEL:
            to.kind = Kind::Wheel;
            to.wheel = {event.wheel.preciseX, event.wheel.preciseY};  // as the player's system scrolls, natural or not
            to.place = Place(event.wheel.mouseX, event.wheel.mouseY);
            return to;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            to.kind = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp;
            to.key = KeyOf(event.key.keysym);
            to.repeated = event.key.repeat != 0;
            if (to.key == Key::None) return {};
            return to;
        case SDL_TEXTINPUT:
            // A shortcut also arrives as text if its key is Super, or if its letter is Cyrillic or Greek.
            if (Input::IsHeld(Key::Control) && text::Length(event.text.text) == 1) return {};
            to.kind = Kind::Text;
            to.text = event.text.text;
            return to;
        case SDL_TEXTEDITING:
            to.kind = Kind::Composition;
            to.text = event.edit.text;
            return to;
        case SDL_TEXTEDITING_EXT:
            to.kind = Kind::Composition;
            to.text = Take(event.editExt.text);
            return to;
        case SDL_QUIT:
            to.kind = Kind::Close;
            return to;
        case SDL_WINDOWEVENT:
            break;
        default:
            return {};
    }
    switch (event.window.event) {
        case SDL_WINDOWEVENT_FOCUS_LOST:
            to.kind = Kind::FocusLost;
            return to;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            to.kind = Kind::FocusGained;
            return to;
        case SDL_WINDOWEVENT_MINIMIZED:
            to.kind = Kind::Minimised;
            return to;
        case SDL_WINDOWEVENT_RESTORED:
            to.kind = Kind::Restored;
            return to;
        case SDL_WINDOWEVENT_MOVED:
            corner = {float(event.window.data1), float(event.window.data2)};
            return {};
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            to.kind = Kind::Resized;
            return to;
        default:
            return {};
    }
}

void Window::Poll(const std::function<void(const InputEvent&)>& take)
{
    FollowDevice();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        // A fast mouse reports thousands of movements a second. Of several in a row, only the last counts.
        SDL_Event next{};
        if (event.type == SDL_MOUSEMOTION) SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT);
        if (next.type != SDL_MOUSEMOTION) Handle(event, take);
    }
    // While some input methods compose a word, they use up the release of Control or Alt. SDL would still count the key
    // as held, and the input method would swallow each letter as a shortcut.
    if (typing) ReleaseModifiers(window);
}

void Window::Handle(const SDL_Event& event, const std::function<void(const InputEvent&)>& take)
{
    // The graphics card has lost all textures. A new painter sends them again.
    if (event.type == SDL_RENDER_DEVICE_RESET) MakePainter();
    const bool isKeyDown = event.type == SDL_KEYDOWN;
    const bool isAltEnter = isKeyDown && (event.key.keysym.mod & KMOD_ALT) && KeyOf(event.key.keysym) == Key::Enter;
    const bool isF11 = isKeyDown && event.key.keysym.sym == SDLK_F11;
    if ((isF11 || isAltEnter) && !event.key.repeat) SwitchFullScreen();
    if (isAltEnter) return;  // else Enter would also press a button
    auto translated = Translate(event);
    if (!translated) return;
    if (translated->kind == InputEvent::Kind::Resized) ReadSize();
    if (translated->kind == InputEvent::Kind::FocusLost) ReleaseButtons(window);
    if (translated->kind == InputEvent::Kind::PointerDown) FinishWord(take);
    // Some input methods, such as Korean ones, send the finished word again, before the next key.
    if (event.type == SDL_TEXTINPUT && translated->text == finished) return;
    const bool isNewWord = translated->kind == InputEvent::Kind::Composition && !translated->text.empty();
    if (isKeyDown || isNewWord) finished.clear();
    take(*translated);
}

// When the player clicks, the word that an input method still composes becomes part of the text. Otherwise a button
// would use the text without this word, although the player sees it there.
void Window::FinishWord(const std::function<void(const InputEvent&)>& take)
{
    const InputField* field = InputField::Focused();
    if (!field || field->Composition().empty()) return;
    finished = field->Composition();
    SDL_StopTextInput();  // so that the input method forgets the word
    SDL_StartTextInput();
    take({.kind = InputEvent::Kind::Text, .text = finished});
}

// Carries out what the game has asked of Device since the last frame, and updates what Device knows of the network.
void Window::FollowDevice()
{
    if (polls++ % 30 == 0) Device::RefreshReachability();
    const uint32_t flags = SDL_GetWindowFlags(window);
    KeepAwake(window, Device::IsKeptAwake() && (flags & SDL_WINDOW_INPUT_FOCUS));
    SilenceSound(flags & SDL_WINDOW_MINIMIZED);
    std::optional<Rect> now = Device::Typing();
    if (now == typing) return;
    if (now) {
        SDL_Rect box{int(now->x / pixelsEach.x), int((height - now->Max().y) / pixelsEach.y),
                     int(now->width / pixelsEach.x), int(now->height / pixelsEach.y)};
        SDL_SetTextInputRect(&box);
    }
    if (now && !typing) SDL_StartTextInput();
    if (!now) {
        SDL_StopTextInput();
        // Some input methods switch to Latin letters with Shift, and do not tell SDL when the key is released.
        Input::Handle({.kind = InputEvent::Kind::KeyUp, .key = Key::Shift});
    }
    typing = now;
}

// ---- drawing

void Window::Draw()
{
    if (SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) return;
    painter->BeginFrame();
    Camera::DrawAll(*painter);
    painter->EndFrame();
    if (renderer) {
        SDL_RenderPresent(renderer);
    } else {
        ShowSheet();
    }
    Font::Tidy();
}

void Window::ShowSheet()
{
    SDL_Surface* screen = SDL_GetWindowSurface(window);
    auto* pixels = const_cast<uint32_t*>(sheet->pixels.data());
    SDL_Surface* drawn = SDL_CreateRGBSurfaceWithFormatFrom(pixels, sheet->width, sheet->height, 32, sheet->width * 4,
                                                            SDL_PIXELFORMAT_RGB888);
    if (screen && drawn && SDL_BlitSurface(drawn, nullptr, screen, nullptr) == 0) SDL_UpdateWindowSurface(window);
    SDL_FreeSurface(drawn);
}

void Window::Pace(int framesPerSecond)
{
    using namespace std::chrono;
    auto now = steady_clock::now();
    steady_clock::time_point due{nanoseconds(nextFrame)};
    if (now < due) std::this_thread::sleep_until(due);
    // After a long frame the next ones are not shortened to catch up.
    due = std::max(due, now) + nanoseconds(1000000000 / std::max(framesPerSecond, 1));
    nextFrame = duration_cast<nanoseconds>(due.time_since_epoch()).count();
}

}  // namespace engine

#pragma once
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Math.h"
#include "engine/input/InputEvent.h"

struct SDL_Renderer;
struct SDL_TouchFingerEvent;
struct SDL_Window;
union SDL_Event;

namespace engine {

class Picture;
class PixelPainter;
struct Sheet;

// The game's window on the desktop.
class Window {
public:
    // Opens a window of that size, or a smaller one if that does not fit on the screen. Without a size, the screen
    // decides. Screens count from 0; if there are fewer now, the last one is used. Null when no window can be opened,
    // for example without a display; the log says why.
    static std::unique_ptr<Window> Open(const std::string& title, Vec2 size = {}, int screen = 0);

    // Opens the window as it was when StoreShape was last called, perhaps in an earlier run of the program.
    static std::unique_ptr<Window> OpenAsLeft(const std::string& title);
    void StoreShape() const;
    ~Window();

    // Shows a message to the player and logs it, for errors that keep the game from opening its window.
    static void ShowError(const std::string& title, const std::string& text);

    void SetIcon(const Picture& picture);  // also that of notifications

    // Passes on everything that has happened since the last call, the oldest first. Also tells Device about a new size.
    // F11 and Alt+Enter switch between the window and the full screen.
    void Poll(const std::function<void(const InputEvent&)>& take);
    void Handle(const SDL_Event& event, const std::function<void(const InputEvent&)>& take);  // a single event

    void Draw();  // what all cameras see

    // Sleeps until the next frame is due, so that there are no more than that many per second.
    void Pace(int framesPerSecond = 30);

private:
    Window(SDL_Window* window, SDL_Renderer* renderer);
    void MakePainter();
    void ShowSheet();
    void ReadSize();
    void SwitchFullScreen();
    void FollowDevice();
    void FinishWord(const std::function<void(const InputEvent&)>& take);
    void Notify(const std::string& text) const;
    std::optional<InputEvent> Translate(const SDL_Event& event);
    int NumberOf(const SDL_TouchFingerEvent& touch);
    Vec2 Place(int x, int y) const;

    SDL_Window* window;
    SDL_Renderer* renderer;  // null without a graphics card
    std::unique_ptr<PixelPainter> painter;
    const Sheet* sheet = nullptr;  // what the painter draws on, without a graphics card
    Vec2 pixelsEach{1, 1};         // pixels per unit of the mouse's coordinates
    float height = 750;            // in pixels
    int64_t nextFrame = 0;         // when the next frame is due, in ns of the steady clock
    std::shared_ptr<const Picture> icon;
    std::optional<Rect> typing;
    std::string finished;      // the word that a click has finished, until the next key
    bool isMaximised = false;  // in full screen, whether the window was maximised before
    Vec2 ownSize;              // when neither maximised nor in full screen, in the mouse's units
    Vec2 corner;               // where the upper left corner is on the desktop
    int64_t polls = 0;
    std::array<std::optional<int64_t>, 10> fingers;  // on a touchscreen: SDL's ids, in the order of our numbers
};

}  // namespace engine

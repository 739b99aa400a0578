#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Math.h"
#include "engine/input/InputEvent.h"

struct SDL_Renderer;
struct SDL_Window;
union SDL_Event;

namespace engine {

class Picture;
class PixelPainter;
struct Sheet;

// The game's window on the desktop.
class Window {
public:
    // As large as that, or as fits on the screen. Null when there is no display, with one line in the log that says so.
    static std::unique_ptr<Window> Open(const std::string& title, Vec2 size = {1334, 750});
    ~Window();

    // For the player to read where no window of the game can be opened; also in the log.
    static void ShowError(const std::string& title, const std::string& text);

    void SetIcon(const Picture& icon);

    // Everything that has happened since the last call, in its order. Tells the device about a new size, too.
    void Poll(const std::function<void(const InputEvent&)>& take);

    void Draw();  // what all cameras see

    // Sleeps until the next frame is due, so that there are so many a second.
    void Pace(int framesPerSecond = 30);

private:
    Window(SDL_Window* window, SDL_Renderer* renderer);
    void MakePainter();
    void ShowSheet();
    void ReadSize();
    void FollowDevice();
    std::optional<InputEvent> Translate(const SDL_Event& event) const;
    Vec2 Place(int x, int y) const;

    SDL_Window* window;
    SDL_Renderer* renderer;  // null without a graphics card
    std::unique_ptr<PixelPainter> painter;
    const Sheet* sheet = nullptr;  // what is shown then
    Vec2 pixelsEach{1, 1};         // to one unit of the mouse
    float height = 750;            // in pixels
    int64_t nextFrame = 0;         // in ns
    std::optional<Rect> typing;
    bool keptAwake = false;
    int64_t polls = 0;
};

}  // namespace engine

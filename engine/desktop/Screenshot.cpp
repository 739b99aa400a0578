#include "engine/desktop/Screenshot.h"

#include <SDL.h>

#include "engine/assets/Files.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/SdlPainter.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

// A sheet of pixels with its painter, kept so that the next picture of the same size finds its letters and sprites
// ready.
struct Sheet {
    SDL_Surface* surface = nullptr;
    SDL_Renderer* renderer = nullptr;
    std::unique_ptr<SdlPainter> painter;

    Sheet() = default;
    Sheet(const Sheet&) = delete;
    ~Sheet() { Close(); }

    void Close()
    {
        painter.reset();
        if (renderer) SDL_DestroyRenderer(std::exchange(renderer, nullptr));
        if (surface) SDL_FreeSurface(std::exchange(surface, nullptr));
    }
    bool Open(int width, int height)
    {
        if (surface && surface->w == width && surface->h == height) return true;
        Close();
        surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
        renderer = surface ? SDL_CreateSoftwareRenderer(surface) : nullptr;
        if (!renderer) {
            Log::Error(std::string("No picture can be taken: ") + SDL_GetError());
            return false;
        }
        painter = std::make_unique<SdlPainter>(renderer);
        return true;
    }
};
PerGame<Sheet> S;

void FitCanvases()
{
    for (Canvas* canvas : Scene::Root()->GetAllWithin<Canvas>(Node::Hidden::Skip)) canvas->Fit();
}

}  // namespace

Picture Screenshot::Take()
{
    Vec2 size = Device::ScreenSize();
    if (!S().Open(int(size.x), int(size.y))) return {};
    SdlPainter& painter = *S().painter;
    painter.BeginFrame();
    Camera::DrawAll(painter);
    painter.EndFrame();
    return painter.Read();
}

Picture Screenshot::Take(Vec2 pixels)
{
    Vec2 before = std::exchange(Device::Get().screen, pixels);
    FitCanvases();
    Picture picture = Take();
    Device::Get().screen = before;
    FitCanvases();
    return picture;
}

bool Screenshot::Save(const std::string& path) { return Files::Write(path, Take().ToPng()); }

}  // namespace engine

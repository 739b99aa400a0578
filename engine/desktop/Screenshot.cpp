#include "engine/desktop/Screenshot.h"

#include "engine/assets/Files.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/SoftPainter.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

// Kept, so that the next picture finds its letters and sprites ready.
PerGame<SoftPainter> painter;

void FitCanvases()
{
    for (Canvas* canvas : Scene::Root()->GetAllWithin<Canvas>(Node::Hidden::Skip)) canvas->Fit();
}

}  // namespace

Picture Screenshot::Take()
{
    painter().BeginFrame();
    Camera::DrawAll(painter());
    painter().EndFrame();
    return painter().Read();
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

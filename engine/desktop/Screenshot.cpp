#include "engine/desktop/Screenshot.h"

#include "engine/assets/Files.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/desktop/SoftPainter.h"
#include "engine/scene/Camera.h"

namespace engine {
namespace {

// Kept, so that the next picture finds its letters and sprites ready.
PerGame<SoftPainter> painter;

}  // namespace

Picture Screenshot::Take()
{
    painter().BeginFrame();
    Camera::DrawAll(painter());
    painter().EndFrame();
    return painter().Read();
}

bool Screenshot::Save(const std::string& path) { return Files::Write(path, Take().ToPng()); }

}  // namespace engine

#include "engine/desktop/Screenshot.h"

#include "engine/assets/Files.h"
#include "engine/core/Game.h"
#include "engine/desktop/SoftPainter.h"
#include "engine/scene/Camera.h"

namespace engine {
namespace {

// The painter is kept, because it caches letters and sprites for the next picture.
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

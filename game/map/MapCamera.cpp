#include "game/map/MapCamera.h"

#include "engine/core/Game.h"
#include "engine/ui/Canvas.h"

namespace {
engine::PerGame<engine::Ref<MapCamera>> instance;
}

MapCamera* MapCamera::Instance() { return instance().Get(); }

void MapCamera::Created() { instance() = this; }

float MapCamera::CanvasUnit() const { return gameCamera->size * 2 / engine::Canvas::reference.y; }

float MapCamera::SignScale() const
{
    constexpr float smallest = 0.5f;
    return CanvasUnit() * engine::Clamp(ENTER_GAME_ORTHOGRAPHIC_SIZE / gameCamera->size, smallest, 1.0f);
}

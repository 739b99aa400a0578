#include "engine/scene/Camera.h"

#include "engine/assets/Texture.h"
#include "engine/core/Game.h"
#include "engine/desktop/Device.h"
#include "engine/scene/DrawOrder.h"
#include "engine/scene/Recolour.h"

namespace engine {

COMPONENT(Camera)

static PerGame<std::vector<Camera*>> active;

void Camera::Enabled() { active().push_back(this); }

void Camera::Disabled() { std::erase(active(), this); }

std::vector<Camera*> Camera::All()
{
    std::vector<Camera*> all = active();
    std::stable_sort(all.begin(), all.end(), [](const Camera* a, const Camera* b) { return a->depth < b->depth; });
    return all;
}

// ---- points

Vec2 Camera::PixelSize() const
{
    return target ? Vec2{float(target->Width()), float(target->Height())} : Device::ScreenSize();
}

Painter::View Camera::View() const
{
    Vec2 pixels = PixelSize();
    return {node->WorldPosition().XY(), size > 0 ? pixels.y / (2 * size) : 1, pixels};
}

Vec2 Camera::WorldToScreen(Vec3 world) const
{
    Painter::View view = View();
    Vec2 pixel = view.ToPixel(world.XY());
    return {pixel.x, view.target.y - pixel.y};
}

Vec3 Camera::ScreenToWorld(Vec2 screen) const
{
    Painter::View view = View();
    return view.middle + (screen - view.target / 2) / view.scale;
}

Vec2 Camera::WorldToViewport(Vec3 world) const
{
    Vec2 pixels = PixelSize(), screen = WorldToScreen(world);
    return {screen.x / pixels.x, screen.y / pixels.y};
}

Vec3 Camera::ViewportToWorld(Vec2 viewport) const { return ScreenToWorld(viewport * PixelSize()); }

Rect Camera::Visible() const { return Rect::Between(ScreenToWorld({}).XY(), ScreenToWorld(PixelSize()).XY()); }

// ---- drawing

void Camera::Draw(Painter& painter)
{
    painter.Begin(View(), target.get(), background);
    DrawOrder::Draw(*this, painter);
    painter.End();
}

void Camera::DrawAll(Painter& painter)
{
    DrawOrder::Sort();
    for (Camera* camera : All()) camera->Draw(painter);
    DropUnusedColours();
    Texture::Tidy();
}

}  // namespace engine

#include "engine/ui/Canvas.h"

#include "engine/core/Time.h"
#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/scene/DrawOrder.h"

namespace engine {

COMPONENT(Canvas)

bool ReadField(std::string_view text, Canvas::Kind& kind)
{
    kind = text == "world" ? Canvas::Kind::World : Canvas::Kind::Screen;
    return text == "world" || text == "screen";
}

std::string WriteField(Canvas::Kind kind) { return kind == Canvas::Kind::World ? "world" : "screen"; }

void Canvas::Created()
{
    node->MakeArea();
    SetKind(kind);
}

void Canvas::Enabled()
{
    Drawing::Enabled();
    shownAt = Time::RealTime();
    DrawOrder::CountContainer(*node, 1);
    Fit();
}

void Canvas::Disabled()
{
    DrawOrder::CountContainer(*node, -1);
    Drawing::Disabled();
}

void Canvas::SetKind(Kind to)
{
    kind = to;
    if (kind == Kind::World) {
        if (placeBefore) node->SetPosition(*std::exchange(placeBefore, {}));
        node->SetScale(0.01f);
    } else {
        Fit();
    }
}

static const Canvas* Above(const Canvas& canvas)
{
    return canvas.node->Parent() ? Canvas::Of(*canvas.node->Parent()) : nullptr;
}

Camera* Canvas::GetCamera() const
{
    if (Camera* own = ownCamera.Get()) return own;
    if (const Canvas* above = Above(*this)) return above->GetCamera();
    std::vector<Camera*> all = Camera::All();
    for (auto at = all.rbegin(); at != all.rend(); ++at) {
        if (!(*at)->target && (*at)->mask & LayerBit(node->Layer())) return *at;
    }
    return nullptr;
}

void Canvas::SetCamera(Camera* to)
{
    ownCamera = to;
    Fit();
}

void Canvas::Fit()
{
    if (kind != Kind::Screen || Above(*this)) return;
    const Camera* camera = GetCamera();
    if (!camera) return;
    Vec2 pixels = camera->PixelSize();
    float scale = std::min(pixels.x / reference.x, pixels.y / reference.y);  // pixels per canvas unit
    if (!(scale > 0)) return;
    if (!placeBefore) placeBefore = node->Position();
    Vec2 size = pixels / scale;
    Vec3 middle = camera->node->WorldPosition().XY();
    float unit = scale / camera->View().scale;  // world units per canvas unit
    if (node->area->Size() != size) node->area->SetSize(size);
    if (node->WorldPosition() != middle) node->SetWorldPosition(middle);
    Vec3 outer = node->Parent() ? node->Parent()->WorldScale() : Vec3(1, 1, 1);
    Vec3 wanted(outer.x != 0 ? unit / outer.x : unit, outer.y != 0 ? unit / outer.y : unit, unit);
    if (node->Scale() != wanted) node->SetScale(wanted);
}

void Canvas::Draw(Painter&) {}  // DrawOrder draws everything on the canvas

Rect Canvas::LocalBounds() const { return node->area->Local(); }

// ---- measures and points

Vec2 Canvas::Size() const { return node->area->Size(); }

float Canvas::Scale() const
{
    const Camera* camera = GetCamera();
    return camera ? std::abs(node->WorldScale().x) * camera->View().scale : 1;
}

float Canvas::Detail() const
{
    const float scale = Scale();
    if (!(scale > 0)) return 1;
    if (kind == Kind::Screen) return scale;
    // Each step is a quarter larger than the one before, so letters are drawn at most a quarter larger than they
    // appear.
    constexpr float step = 1.25f;
    constexpr float rounding = 0.01f;  // so that a scale that equals a step does not get the next one
    return std::pow(step, std::ceil(std::log(Clamp(scale, 0.1f, 8)) / std::log(step) - rounding));
}

Vec2 Canvas::WorldToCanvas(Vec3 world) const { return node->ToLocal(world).XY() - node->area->Local().Middle(); }

Vec3 Canvas::CanvasToWorld(Vec2 point) const { return node->ToWorld(point + node->area->Local().Middle()); }

Vec2 Canvas::ScreenToCanvas(Vec2 screen) const
{
    const Camera* camera = GetCamera();
    return camera ? WorldToCanvas(camera->ScreenToWorld(screen)) : screen;
}

Vec2 Canvas::CanvasToScreen(Vec2 point) const
{
    const Camera* camera = GetCamera();
    return camera ? camera->WorldToScreen(CanvasToWorld(point)) : point;
}

// ---- all canvases

Canvas* Canvas::Of(const Node& node) { return node.GetAbove<Canvas>(); }

std::vector<Drawing*> Canvas::FrontFirst()
{
    std::vector<std::pair<int32_t, Drawing*>> found;  // each with the depth of the camera that draws it
    std::vector<DrawOrder::Place> drawn = DrawOrder::All();
    const Canvas* canvas = nullptr;
    const Camera* camera = nullptr;
    for (auto at = drawn.rbegin(); at != drawn.rend(); ++at) {
        if (!at->canvas || at->drawing == at->canvas) continue;
        if (canvas != at->canvas) {
            canvas = at->canvas;
            camera = canvas->GetCamera();
        }
        if (camera) found.emplace_back(camera->depth, at->drawing);
    }
    std::stable_sort(found.begin(), found.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    std::vector<Drawing*> drawings;
    for (const auto& [depth, drawing] : found) drawings.push_back(drawing);
    return drawings;
}

}  // namespace engine

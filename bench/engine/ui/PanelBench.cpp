#include "bench/Compare.h"
#include "engine/assets/Texture.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/desktop/SoftPainter.h"
#include "engine/desktop/SoftPicture.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"

using namespace engine;

namespace {

// The template of a panel with 110 pictures and 40 texts, like the shop's.
std::string Panel()
{
    std::string lines =
        "panel Bench\n"
        "  img background 0 0 1180 630 sprite=panel_bg\n"
        "  img head -300 315 376 84 sprite=title\n";
    for (int i = 0; i < 14; i++) {
        lines += Format("  img row 0 {0} 1080 40 sprite=row_bg\n", 270 - i * 42);
    }
    for (int i = 0; i < 27; i++) {
        int x = -480 + i % 9 * 120, y = 200 - i / 9 * 130;
        lines += Format("  img frame {0} {1} 110 110 sprite=item_frame color=#5198E2\n", x, y);
        lines += Format("  img icon {0} {1} 72 72 sprite=icon_coin\n", x, y);
        lines += Format("  img badge {0} {1} 34 34 sprite=badge\n", x + 44, y + 44);
        lines += Format("  txt count {0} {1} 100 30 style=number text=x{2}\n", x, y - 40, i * 37 + 100);
    }
    for (int i = 0; i < 13; i++) {
        int x = -516 + i * 86;
        lines += Format("  img button {0} -240 80 72 sprite=btn_green\n", x);
        lines += Format("  txt words {0} -238 76 44 style=green text=领取\n", x);
    }
    return lines;
}

// A widget that is already drawn as a picture, and its place on the screen.
struct Ready {
    Stamp stamp;
    int left, top;
};

Ready MakeReady(Drawing& drawing, const Painter::View& view)
{
    constexpr float edge = 8;  // outlines reach beyond the widget's rectangle
    Rect bounds = drawing.WorldBounds();
    Vec2 corner = view.ToPixel({bounds.x, bounds.Max().y});
    int left = int(corner.x - edge), top = int(corner.y - edge);
    Vec2 size{std::floor(bounds.width * view.scale + 2 * edge), std::floor(bounds.height * view.scale + 2 * edge)};
    Vec2 middle = Vec2{float(left), float(top)} + size / 2 - view.target / 2;
    Texture picture("widget", Picture(1, 1));
    SoftPainter painter;
    painter.Begin({view.middle + Vec2{middle.x, -middle.y} / view.scale, view.scale, size}, &picture, {0, 0, 0, 0});
    drawing.Draw(painter);
    painter.End();
    Sheet ready(picture.Width(), picture.Height());
    SoftPicture::Copy(ready, picture.Pixels(), {0, 0, size.x, size.y}, {});
    return {Stamp(ready), left, top};
}

void Measure()
{
    Game game;
    SoftPainter painter;
    auto* camera = Scene::Root()->AddChild("camera")->Add<Camera>();
    Templates::Read(Panel(), "bench");
    Templates::Make("Bench", Scene::Root())->Add<Canvas>();
    auto ours = [&] {
        painter.BeginFrame();
        Camera::DrawAll(painter);
        painter.EndFrame();
    };
    std::vector<Ready> ready;
    std::vector<Drawing*> front = Canvas::FrontFirst();
    for (size_t i = front.size(); i > 0; i--) ready.push_back(MakeReady(*front[i - 1], camera->View()));
    Sheet sheet(1334, 750);
    auto bare = [&] {
        sheet.Fill(sheet.Whole(), 0xFF000000);
        for (const Ready& one : ready) one.stamp.Draw(sheet, sheet.Whole(), one.left, one.top);
    };
    bench::Compare("panel of 150 widgets, 40 labels", 1.5, ours, bare);
}

const bench::Rows rows(Measure);

}  // namespace

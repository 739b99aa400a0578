#include <SDL.h>

#include "bench/Compare.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/desktop/SdlPainter.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"

using namespace engine;

namespace {

// 110 pictures and 40 texts, as a shop has them.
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

// What one widget looks like, and where it stands on the screen.
struct Ready {
    SDL_Texture* texture;
    SDL_Rect box;
};

Ready MakeReady(Drawing& drawing, const Painter::View& view, SDL_Renderer* renderer)
{
    constexpr float edge = 8;  // outlines reach beyond the widget's rectangle
    Rect bounds = drawing.WorldBounds();
    Vec2 corner = view.ToPixel({bounds.x, bounds.Max().y});
    SDL_Rect box{int(corner.x - edge), int(corner.y - edge), int(bounds.width * view.scale + 2 * edge),
                 int(bounds.height * view.scale + 2 * edge)};
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, box.w, box.h, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* own = SDL_CreateSoftwareRenderer(surface);
    Picture picture;
    {
        SdlPainter painter(own);
        Vec2 middle = Vec2{float(box.x), float(box.y)} + Vec2{float(box.w), float(box.h)} / 2 - view.target / 2;
        painter.Begin({view.middle + Vec2{middle.x, -middle.y} / view.scale, view.scale, {float(box.w), float(box.h)}},
                      nullptr, {0, 0, 0, 0});
        drawing.Draw(painter);
        painter.End();
        picture = painter.Read();
    }
    SDL_DestroyRenderer(own);
    SDL_FreeSurface(surface);
    SDL_Texture* texture =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, box.w, box.h);
    std::vector<uint32_t> pixels;
    for (Pixel p : picture.Pixels()) {
        pixels.push_back(uint32_t(p.a) << 24 | uint32_t(p.r) << 16 | uint32_t(p.g) << 8 | p.b);
    }
    SDL_UpdateTexture(texture, nullptr, pixels.data(), box.w * 4);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    return {texture, box};
}

void Measure()
{
    Game game;
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 1334, 750, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    {
        SdlPainter painter(renderer);
        auto* camera = Scene::Root()->AddChild("camera")->Add<Camera>();
        Templates::Read(Panel(), "bench");
        Templates::Make("Bench", Scene::Root())->Add<Canvas>();
        auto ours = [&] {
            painter.BeginFrame();
            Camera::DrawAll(painter);
            SDL_RenderFlush(renderer);
            painter.EndFrame();
        };
        std::vector<Ready> ready;
        std::vector<Drawing*> front = Canvas::FrontFirst();
        for (size_t i = front.size(); i > 0; i--) ready.push_back(MakeReady(*front[i - 1], camera->View(), renderer));
        auto bare = [&] {
            SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
            SDL_RenderClear(renderer);
            for (const Ready& one : ready) SDL_RenderCopy(renderer, one.texture, nullptr, &one.box);
            SDL_RenderFlush(renderer);
        };
        bench::Compare("panel of 150 widgets, 40 labels", 1.5, ours, bare);
        for (const Ready& one : ready) SDL_DestroyTexture(one.texture);
    }
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
}

const bench::Rows rows(Measure);

}  // namespace

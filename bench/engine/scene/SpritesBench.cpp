#include <SDL.h>

#include "bench/Compare.h"
#include "engine/assets/Sprite.h"
#include "engine/core/Game.h"
#include "engine/desktop/SoftPainter.h"
#include "engine/desktop/SoftPicture.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SpriteView.h"

using namespace engine;

namespace {

constexpr int count = 2000, kinds = 20, side = 48;

std::shared_ptr<const Sprite> Blob(int number)
{
    Picture picture(side, side);
    for (int y = 0; y < side; y++) {
        for (int x = 0; x < side; x++) {
            float away = std::hypot(float(x) - side / 2, float(y) - side / 2);
            uint8_t alpha = uint8_t(Clamp((side / 2 - away) * 40, 0, 255));
            picture.Set(x, y, {uint8_t(number * 12), uint8_t(x * 5), uint8_t(y * 5), alpha});
        }
    }
    Sprite sprite;
    sprite.region = {0, 0, side, side};
    sprite.pixelsPerUnit = 1;
    sprite.texture = std::make_shared<Texture>("blob", std::move(picture));
    return std::make_shared<const Sprite>(std::move(sprite));
}

// Where a sprite is at a moment. Every tenth sprite moves. Higher sprites are further back.
Vec3 PlaceOf(int i, int moment)
{
    float x = float(i * 37 % 1200 - 600), y = float(i * 53 % 640 - 320);
    if (i % 10 == 0) y += float((moment * 3 + i) % 60);
    return {x, y, y};
}

void Measure()
{
    Game game;
    std::vector<std::shared_ptr<const Sprite>> sprites;
    std::vector<Stamp> stamps;
    for (int i = 0; i < kinds; i++) {
        sprites.push_back(Blob(i));
        Sheet ready(side, side);
        SoftPicture::Copy(ready, sprites.back()->texture->Pixels(), sprites.back()->region, {});
        stamps.emplace_back(ready);
    }
    SoftPainter painter;
    Scene::Root()->AddChild("camera")->Add<Camera>()->size = 375;
    std::vector<Node*> nodes;
    for (int i = 0; i < count; i++) {
        Node* node = Scene::Root()->AddChild("thing");
        node->SetPosition(PlaceOf(i, 0));
        node->Add<SpriteView>()->SetSprite(sprites[size_t(i % kinds)]);
        nodes.push_back(node);
    }

    int moment = 0;
    auto ours = [&] {
        moment++;
        for (int i = 0; i < count; i += 10) nodes[size_t(i)]->SetPosition(PlaceOf(i, moment));
        painter.BeginFrame();
        Camera::DrawAll(painter);
        painter.EndFrame();
    };
    // The bare work: the same sprites, already sorted.
    std::vector<std::pair<float, int>> order;
    for (int i = 0; i < count; i++) order.emplace_back(-PlaceOf(i, 0).z, i);
    std::stable_sort(order.begin(), order.end(), [](auto& a, auto& b) { return a.first < b.first; });
    Sheet sheet(1334, 750);
    auto bare = [&] {
        sheet.Fill(sheet.Whole(), 0xFF000000);
        for (auto [depth, i] : order) {
            Vec3 at = PlaceOf(i, 0);
            stamps[size_t(i % kinds)].Draw(sheet, sheet.Whole(), int(at.x) + 667 - side / 2,
                                           375 - int(at.y) - side / 2);
        }
    };
    bench::Compare("2,000 sorted sprites, a tenth moving", 1.25, ours, bare);

    // What SDL itself does without a graphics card.
    Sheet screen(1334, 750);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(screen.Row(0), screen.width, screen.height, 32,
                                                              screen.width * 4, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    std::vector<SDL_Texture*> textures;
    for (const auto& sprite : sprites) {
        textures.push_back(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, side, side));
        SDL_UpdateTexture(textures.back(), nullptr, sprite->texture->Pixels().Pixels().data(), side * 4);
        SDL_SetTextureBlendMode(textures.back(), SDL_BLENDMODE_BLEND);
    }
    auto library = [&] {
        SDL_RenderClear(renderer);
        for (auto [depth, i] : order) {
            Vec3 at = PlaceOf(i, 0);
            SDL_Rect place{int(at.x) + 667 - side / 2, 375 - int(at.y) - side / 2, side, side};
            SDL_RenderCopy(renderer, textures[size_t(i % kinds)], nullptr, &place);
        }
        SDL_RenderFlush(renderer);
    };
    bench::Compare("the same beside SDL's renderer", 0.5, ours, library);
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
}

const bench::Rows rows(Measure);

}  // namespace

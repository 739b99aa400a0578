#include <SDL_ttf.h>

#include "bench/Compare.h"
#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Label.h"

using namespace engine;

namespace {

void Measure()
{
    Game game;
    std::vector<std::string> texts;
    for (int i = 0; i < 200; i++) texts.push_back(Format("龙蛋 {0} · Dragon egg", i));
    auto* label = Scene::Root()->AddChild("label")->Add<Label>();
    TTF_Init();
    TTF_Font* font = TTF_OpenFont(Files::Packaged("fonts/body.ttc").c_str(), 24);
    if (!font) throw std::runtime_error(TTF_GetError());
    bench::Compare(
        "200 text widths", 1.5,
        [&] {
            for (const std::string& text : texts) {
                label->SetText(text);
                bench::Use(label->PreferredSize().x);
            }
        },
        [&] {
            for (const std::string& text : texts) {
                int width = 0;
                TTF_SizeUTF8(font, text.c_str(), &width, nullptr);
                bench::Use(width);
            }
        });
    TTF_CloseFont(font);
}

const bench::Rows rows(Measure);

}  // namespace

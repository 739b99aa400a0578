// Dragon Isle. Without options the game opens in a window.
//     --tour DIR     plays a tour without a window and leaves numbered pictures in DIR
//     --panel NAME   shows one panel and reads it again from assets/ui whenever its file is saved
//     --play FILE    plays a script of touches in the window, then leaves it to the player
#include <cstdio>

#include "engine/assets/Files.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/Script.h"
#include "engine/desktop/SdlSound.h"
#include "engine/desktop/Window.h"
#include "engine/GameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "game/boot/GameSetup.h"
#include "game/boot/ResMgr.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIMgr.h"

using namespace engine;

namespace {

struct Options {
    std::string tour, panel, play;
};

// Nothing when the words make no sense.
std::optional<Options> ReadOptions(int count, char** words)
{
    Options options;
    for (int i = 1; i < count; i += 2) {
        std::string name = words[i];
        std::string* value = name == "--tour"    ? &options.tour
                             : name == "--panel" ? &options.panel
                             : name == "--play"  ? &options.play
                                                 : nullptr;
        if (!value || i + 1 == count) return {};
        *value = words[i + 1];
    }
    return options;
}

// Until logging in leads there, the game begins on the island as a new player finds it.
void OpenIsland(GameLoop& loop)
{
    Scene::Load("Main");
    loop.Frame();
    MapMgr::LoadGameDataFromLocalCache();
    MapMgr::OpenBaseCamp();
}

// Scripts name the cells of the map: cell:8,2
std::optional<Vec2> PlaceOfCell(std::string_view name)
{
    constexpr std::string_view start = "cell:";
    Vec2 cell;
    if (!name.starts_with(start) || !ReadField(name.substr(start.size()), cell)) return {};
    Vec3 place = MapMgr::GetWorldPosByPointCenter({int32_t(cell.x), int32_t(cell.y)});
    return CameraGestureMgr::Instance()->gameCamera->WorldToScreen(place);
}

int PlayTour(GameLoop& loop, const std::string& folder)
{
    auto script = Resources::Load<TextAsset>("tours/island");
    if (!script || !Files::MakeFolder(folder)) return 1;
    Driver driver(loop);
    Script tour(driver, folder);
    tour.namedPlace = PlaceOfCell;
    try {
        driver.Step(0.1);
        tour.Play(script->text);
    } catch (const Driver::Failure& failure) {
        std::fprintf(stderr, "The tour ended early: %s\n%s", failure.what(), driver.Dump().c_str());
        return 1;
    }
    std::printf("The tour is over: %d pictures in %s\n", tour.PictureCount(), folder.c_str());
    return 0;
}

// Any template will do: a row or a frame stands alone in the middle.
void ShowPanel(const std::string& name)
{
    static const std::string sources = "assets/ui";
    if (!Templates::ReadFolder(sources) && UIMgr::IsOpen(name)) return;
    UIMgr::DestoryUI(name);
    UIMgr::ShowUI(name);
}

int PlayInWindow(GameLoop& loop, const Options& options)
{
    auto window = Window::Open("龙岛 · Dragon Isle");
    if (!window) return 1;
    OpenSound();
    if (!options.play.empty()) {
        Driver driver(loop);
        driver.afterFrame = [&] {
            window->Draw();
            window->Pace();
        };
        try {
            driver.Step(0.1);
            Script script(driver, "");
            script.namedPlace = PlaceOfCell;
            script.Play(Files::ReadText(options.play).value_or(""));
        } catch (const Driver::Failure& failure) {
            Log::Error(failure.what());
        }
    }
    while (!Device::IsQuitting()) {
        window->Poll([&](const InputEvent& event) { loop.Handle(event); });
        loop.Frame();
        if (!options.panel.empty()) ShowPanel(options.panel);
        window->Draw();
        window->Pace();
    }
    CloseSound();
    return 0;
}

}  // namespace

int main(int count, char** words)
{
    auto options = ReadOptions(count, words);
    if (!options) {
        std::fputs("Usage: dragon-isle [--tour DIR] [--panel NAME] [--play FILE]\n", stderr);
        return 2;
    }
    GameSetup::Prepare();

    GameLoop loop;
    ResMgr::Init();
    L10NMgr::Init();
    if (!options->panel.empty()) {
        Scene::Load("PanelStage");
    } else {
        OpenIsland(loop);
    }
    return options->tour.empty() ? PlayInWindow(loop, *options) : PlayTour(loop, options->tour);
}

// Dragon Isle. Without options the game opens in a window.
//     --web URL            the web server that names all others; without it, the one in connection.json
//     --tour DIR           plays a tour as a new player, without a window, and leaves numbered pictures in DIR
//     --panel NAME         shows one panel and reads it again from assets/ui whenever its file is saved
//     --effect NAME        films an effect without a window, for use as sprites, into a folder of its name
//     --play FILE          plays a script of touches in the window, then leaves it to the player; with --tour that
//                          script alone is the tour
//     --editor [MAP]       draws islands: opens that map of assets/maps, or lets one choose
//     --debug              adds the makers' tools: the console, which two fingers pull down, and F8 for the tutorial's
//                          layouts; and logs what is sent and received
#include <malloc.h>

#include <cstdio>
#include <cstdlib>
#include <set>
#include <thread>

#include "engine/assets/Files.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Sprite.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/Script.h"
#include "engine/desktop/SdlSound.h"
#include "engine/desktop/Window.h"
#include "engine/GameLoop.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "game/boot/GameSetup.h"
#include "game/core/GameConfig.h"
#include "game/core/RandomMgr.h"
#include "game/core/ResMgr.h"
#include "game/devtools/editor/TerrainEditorUICtrl.h"
#include "game/devtools/MapScript.h"
#include "game/devtools/ParticleExporter.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/native/DesktopNative.h"
#include "game/net/GameServers.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIMgr.h"

using namespace engine;

namespace {

struct Options {
    std::string web, tour, panel, effect, play;
    std::optional<std::string> editor;
    bool debug = false;
};

// Nothing when the words make no sense.
std::optional<Options> ReadOptions(int count, char** words)
{
    Options options;
    std::pair<std::string_view, std::string&> known[] = {{"--web", options.web},
                                                         {"--tour", options.tour},
                                                         {"--panel", options.panel},
                                                         {"--effect", options.effect},
                                                         {"--play", options.play}};
    for (int i = 1; i < count; i += 2) {
        if (words[i] == std::string_view("--debug")) {
            options.debug = true;
            i--;
            continue;
        }
        if (words[i] == std::string_view("--editor")) {
            options.editor = i + 1 < count ? words[i + 1] : "";
            continue;
        }
        auto option =
            std::find_if(std::begin(known), std::end(known), [&](auto& one) { return one.first == words[i]; });
        if (option == std::end(known) || i + 1 == count) return {};
        option->second = words[i + 1];
    }
    return options;
}

void Begin(const Options& options)
{
    GameConfig::Get().DebugEnabled = options.debug || options.editor;
    DesktopNative::Get().asksBeforePaying = true;
    GameServers::Get().FirstWebServer = options.web;
    if (options.panel.empty() && !options.editor) return Scene::Load("Launcher");
    ResMgr::Init();
    L10NMgr::Init();
    if (options.editor) TerrainEditorUICtrl::Begin("assets/maps", *options.editor);
    Scene::Load(options.editor ? "TerrainEditor" : "PanelStage");
}

// Every thing on the map and where it stands.
std::multiset<std::string> WhatStandsThere()
{
    std::multiset<std::string> all;
    for (const auto& [id, objects] : MapMgr::EntityMapObjectDic()) {
        for (const MapObject* object : MapMgr::ObjectList(objects)) {
            all.insert(Format("{0} at {1}", id, object->StaticPos().ToString()));
        }
    }
    return all;
}

// Players come, play, leave and come back to find everything as it was.
int PlayTour(const Options& options)
{
    struct Visit {
        const char* script;
        bool isFirst = false;          // of a new player
        const char* editor = nullptr;  // the map that its maker opens there
    };
    std::optional<ScratchFolder> disk;
    if (!Files::MakeFolder(options.tour)) return 1;
    std::multiset<std::string> left;
    int pictures = 0;
    for (Visit visit : {Visit{"tours/island", true},
                        {"tours/return"},
                        {"tours/full_land", true},
                        {"tours/castle"},
                        {"tours/battle", true},
                        {"tours/chapter", true},
                        {"tours/alliance", true},
                        {"tours/activities", true},
                        {"tours/boss", true},
                        {"tours/raid", true},
                        {"tours/editor", true, "Map_BaseCamp"}}) {
        if (visit.isFirst) {
            disk.emplace();
            left.clear();
        }
        GameLoop loop;
        Files::SetFolders({disk->Path("persistent"), Files::GetFolders().packaged, disk->Path("temporary")});
        RandomMgr::SetSetPrevious(1);  // each tour is dealt the same hand
        Options here = options;
        if (visit.editor) here.editor = visit.editor;
        Begin(here);
        Driver driver(loop);
        // The tour hurries through time, but the server is a program of its own.
        driver.afterFrame = [] { std::this_thread::sleep_for(std::chrono::milliseconds(2)); };
        Script tour(driver, options.tour, pictures);
        tour.namedPlace = MapScript::Place;
        tour.ownLine = MapScript::Play;
        try {
            tour.Play(options.play.empty() ? Resources::Load<TextAsset>(visit.script)->text
                                           : Files::ReadText(options.play).value_or(""));
            if (!left.empty() && left != WhatStandsThere()) throw Driver::Failure("the island has changed meanwhile");
        } catch (const Driver::Failure& failure) {
            std::fprintf(stderr, "The tour ended early: %s\n%s", failure.what(), driver.Dump().c_str());
            return 1;
        }
        left = WhatStandsThere();
        loop.Handle({InputEvent::Kind::Close});
        pictures = tour.PictureCount();
        if (!options.play.empty()) break;
    }
    std::printf("The tour is over: %d pictures in %s\n", pictures, options.tour.c_str());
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

int FilmEffect(const std::string& name)
{
    GameLoop loop;
    ResMgr::Init();
    auto* exporter = Templates::Make("EffectStage", Scene::Root())->Get<ParticleExporter>();
    exporter->particle = Templates::Make(name, exporter->node);
    if (!exporter->particle) return 1;
    while (!exporter->IsFinished()) loop.Frame(1.0 / exporter->frameRate);
    return 0;
}

int PlayInWindow(const Options& options)
{
    GameLoop loop;
    bool isPlayed = options.panel.empty() && !options.editor;
    if (isPlayed && !Files::Claim(Files::Persistent("running"))) {
        Window::ShowError("Dragon Isle", "龙岛已经打开了。\nDragon Isle is already running.");
        return 1;
    }
    Sprites::DecodeAhead();
    Begin(options);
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
            script.namedPlace = MapScript::Place;
            script.ownLine = MapScript::Play;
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

int Run(const Options& options)
{
    GameSetup::Prepare();
    if (!Templates::Exists("Launcher")) {
        Window::ShowError("Dragon Isle", "Files of the game are missing. Please install it again.");
        return 1;
    }
    if (!options.effect.empty()) return FilmEffect(options.effect);
    return options.tour.empty() ? PlayInWindow(options) : PlayTour(options);
}

}  // namespace

int main(int count, char** words)
{
    auto options = ReadOptions(count, words);
    if (!options) {
        std::fputs(
            "Usage: dragon-isle [--web URL] [--tour DIR] [--panel NAME] [--effect NAME] [--play FILE] "
            "[--editor [MAP]] [--debug]\n",
            stderr);
        return 2;
    }
    // Pictures come and go by the megabyte, on several threads. Their memory goes back to the system at once; what a
    // frame frees stays for the next one.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    mallopt(M_TRIM_THRESHOLD, 16 << 20);
    int result = Run(*options);
    // The game has ended and saved. Threads that decode or fetch something may still run, so nothing is taken apart
    // under them.
    std::fflush(nullptr);
    std::_Exit(result);
}

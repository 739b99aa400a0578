// Dragon Isle. Without options the game opens in a window.
//     --web URL            the web server that names all others; without it, the one in connection.json
//     --language English   shows those texts instead of the Chinese ones
//     --guest              goes to the island by itself, as a guest
//     --play FILE          plays a script of touches, then leaves the game to the player
//     --panel NAME         shows one panel and reads it again from assets/ui whenever its file is saved
//     --effect NAME        films an effect without a window, for use as sprites, into a folder of its name
//     --editor [MAP]       draws islands: opens that map of assets/maps, or lets one choose
//     --debug              adds the makers' tools: the console, which two fingers pull down, F8 for the tutorial's
//                          layouts, and Ctrl+K for the map's camera; and logs what is sent and received
#include <malloc.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "engine/assets/Files.h"
#include "engine/assets/Sprite.h"
#include "engine/core/Log.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/Options.h"
#include "engine/desktop/Script.h"
#include "engine/desktop/SdlSound.h"
#include "engine/desktop/Window.h"
#include "engine/GameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "game/boot/GameSetup.h"
#include "game/core/ExtensionMethods.h"
#include "game/core/GameConfig.h"
#include "game/core/ResMgr.h"
#include "game/devtools/editor/TerrainEditorUICtrl.h"
#include "game/devtools/MapScript.h"
#include "game/devtools/ParticleExporter.h"
#include "game/native/DesktopNative.h"
#include "game/net/GameServers.h"
#include "game/presentation/ParticleSystem_2D.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIMgr.h"

using engine::CloseSound, engine::Device, engine::Driver, engine::Files, engine::GameLoop, engine::Guard,
    engine::InputEvent, engine::Log, engine::LogLevel, engine::OpenSound, engine::ReadOptions, engine::Script,
    engine::Window;

namespace {

struct Options {
    std::optional<std::string> web, language, guest, play, panel, effect, editor, debug;
};

void Begin(const Options& options)
{
    GameConfig::Get().DebugEnabled = options.debug || options.editor;
    DesktopNative::Get().asksBeforePaying = true;
    GameServers::Get().FirstWebServer = options.web.value_or("");
    if (options.language) GameConfig::Get().Language = *options.language;
    if (!options.panel && !options.editor) return Scene::Load("Launcher");
    ResMgr::Init();
    L10NMgr::Init();
    if (options.editor) TerrainEditorUICtrl::SetMapToOpen("assets/maps", *options.editor);
    Scene::Load(options.editor ? "TerrainEditor" : "PanelStage");
}

// A few templates, such as waterShadow, use what is around them on the map, and crash when they are shown alone.
void ExplainCrash(int signal)
{
    std::signal(signal, SIG_DFL);
    std::fprintf(stderr,
                 "The panel has crashed. It may need something around it, or its class forgets a field, which "
                 "tools/fields names.\n%s",
                 Log::Stack().c_str());
    std::_Exit(1);
}

// Shows the panel, and shows it anew when a file in assets/ui was saved. Any template will do: a row or a frame stands
// alone in the middle.
void ShowPanel(const std::string& name)
{
    static const std::string sources = "assets/ui";
    bool isSaved = Templates::ReadFolder(sources);
    if (!Templates::Exists(name)) {
        if (isSaved) Log::Error(sources + " has no panel " + name);
        return;
    }
    static bool hasFailed = false;  // then the panel is shown again only when a file was saved
    if (!isSaved && (hasFailed || UIMgr::IsOpen(name))) return;
    UIMgr::DestoryUI(name);
    hasFailed = !Guard("Showing the panel", [&] { UIMgr::ShowUI(name); });
    for (auto* emitter : Scene::Root()->GetAllWithin<ParticleSystem_2D>()) emitter->ShowRadius();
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
    bool isPlayed = !options.panel && !options.editor;
    if (isPlayed && !Files::Claim(Files::Persistent("running"))) {
        Window::ShowError("Dragon Isle", "龙岛已经打开了。\nDragon Isle is already running.");
        return 1;
    }
    if (isPlayed && !options.debug) Log::SetConsole(true, LogLevel::Warning);
    if (options.panel) std::signal(SIGSEGV, ExplainCrash);
    Sprites::EnableDecodeAhead();
    Begin(options);
    const char* title = GameConfig::Get().Language == "Chinese" ? "龙岛 · Dragon Isle" : "Dragon Isle";
    const bool keepsShape = isPlayed && !options.play;
    auto window = keepsShape ? Window::OpenAsLeft(title) : Window::Open(title);
    if (!window) return 1;
    window->SetIcon(ExtensionMethods::ToTexture2D(*Sprites::Get("dragon_grass_1"))->Pixels());
    OpenSound();
    if (options.guest || options.play) {
        Driver driver(loop);
        driver.afterFrame = [&] {
            window->Draw();
            window->Pace();
            // Only the script touches the game now. The player can still resize and close the window.
            window->Poll([&](const InputEvent& event) {
                if (event.kind == InputEvent::Kind::Close) loop.Handle(event);
            });
            if (Device::IsQuitting()) throw Driver::Failure("The window was closed");
        };
        try {
            driver.Step(0.1);  // opens the first scene
            Script script(driver, "");
            script.namedPlace = MapScript::Place;
            script.ownLine = MapScript::Play;
            if (options.guest) script.Play("enter");
            if (options.play) script.PlayFile(*options.play);
        } catch (const Driver::Failure& failure) {
            if (!Device::IsQuitting()) Log::Error(failure.what());
        }
    }
    while (!Device::IsQuitting()) {
        window->Poll([&](const InputEvent& event) {
            if (event.kind == InputEvent::Kind::Close) {
                auto* editor = Scene::Find<TerrainEditorUICtrl>();
                if (editor && !editor->ConfirmExit()) return;
            }
            loop.Handle(event);
        });
        loop.Frame();
        if (options.panel) ShowPanel(*options.panel);
        window->Draw();
        window->Pace();
    }
    CloseSound();
    if (keepsShape) window->StoreShape();
    return 0;
}

int Run(const Options& options)
{
    GameSetup::Prepare();
    if (!Templates::Exists("Launcher")) {
        Window::ShowError("Dragon Isle",
                          "游戏文件不完整，请重新安装。\nFiles of the game are missing. Please install it again.");
        return 1;
    }
    return options.effect ? FilmEffect(*options.effect) : PlayInWindow(options);
}

}  // namespace

int main(int count, char** words)
{
    Options options;
    if (!ReadOptions(count, words,
                     {{"--web", options.web},
                      {"--language", options.language, &EnumNamesOf(LanguageTypeEnum::English)},
                      {"--guest", options.guest},
                      {"--play", options.play},
                      {"--panel", options.panel},
                      {"--effect", options.effect},
                      {"--editor", options.editor},
                      {"--debug", options.debug}})) {
        return 2;
    }
    // Large blocks, such as pictures, go back to the system as soon as they are freed. Small ones, which every frame
    // frees, are kept for the next frame. Threads share two arenas, because each arena keeps free memory.
    mallopt(M_MMAP_THRESHOLD, 128 << 10);
    mallopt(M_TRIM_THRESHOLD, 16 << 20);
    mallopt(M_ARENA_MAX, 2);
    int result = Run(options);
    // The game has ended and saved. Other threads may still decode or download something, so the program exits without
    // destroying what they use.
    std::fflush(nullptr);
    std::_Exit(result);
}

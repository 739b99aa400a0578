// Plays tours without a window and saves their numbered pictures, in a folder for each tour. The server runs in the
// same program with the same clock, and all random numbers come from one seed, so a tour goes the same way each time.
//     --tour DIR           where the pictures go
//     --play FILE          plays that tour; without it, all of assets/tours
//     --island MAP         where new players begin, whatever the tour says: Map_BaseCamp@10
//     --day 2027-01-05     of the server's calendar, whatever the tour says
//     --language English   the texts' language
//     --screen 800x1200    another shape of window, in pixels
//     --seed 7             other random numbers
//     --line 200           answers take about so many milliseconds, as over a slow line
//     --debug              shows the game's log, which otherwise comes only when a tour ends early
//     --web URL            plays with that web server and the game server it names, by their own clock
// Besides the lines of engine/desktop/Script.h and game/devtools/MapScript.h a tour has these, the first ones on top:
//     day 2027-01-05       for the players that begin below
//     island Map_Nest@10   a new player begins there at level 10, or with the tutorial: Map_BaseCamp@0
//     editor Map_Islet     draws on that map instead
//     come back            leaves, comes back and finds the island as it was
//     come back and play   the same, but something may have happened there meanwhile
#include <chrono>
#include <cstdio>
#include <set>
#include <thread>

#include "engine/assets/Files.h"
#include "engine/assets/Resources.h"
#include "engine/core/Date.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/Options.h"
#include "engine/desktop/Screenshot.h"
#include "engine/desktop/Script.h"
#include "engine/GameLoop.h"
#include "engine/net/Http.h"
#include "engine/net/Socket.h"
#include "engine/scene/Scene.h"
#include "game/boot/GameSetup.h"
#include "game/core/GameConfig.h"
#include "game/core/RandomMgr.h"
#include "game/core/ResMgr.h"
#include "game/devtools/editor/TerrainEditorUICtrl.h"
#include "game/devtools/MapScript.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/native/DesktopNative.h"
#include "game/net/GameServers.h"
#include "game/tables/L10NMgr.h"
#include "server/Conversations.h"

using namespace engine;

namespace {

constexpr int64_t hour = 3'600'000;

struct Options {
    std::optional<std::string> tour, play, island, day, language, screen, seed, line, debug, web;
};

// All objects on the map, with their places.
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

Vec2 ReadSize(std::string_view words)
{
    const std::vector<std::string> sides = text::Split(words, 'x');
    const int32_t width = text::ToInt(sides[0]).value_or(0), height = text::ToInt(sides.back()).value_or(0);
    if (sides.size() != 2 || width <= 0 || height <= 0)
        throw Driver::Failure(Format("\"{0}\" is no size like 800x1200", words));
    return {float(width), float(height)};
}

class Tour {
public:
    Tour(const Options& options, std::string pictures)
        : options(options), pictures(std::move(pictures)), script(driver, this->pictures)
    {
        script.namedPlace = MapScript::Place;
        script.ownLine = [this](Driver&, std::string_view what, std::string_view rest) { return OwnLine(what, rest); };
        SetDay(options.day.value_or("2027-01-30"));
    }

    void Play(const std::string& file)
    {
        try {
            script.PlayFile(file);
        } catch (const Driver::Failure&) {
            Files::Write(pictures + "/failed.txt", driver.Dump());
            Screenshot::Save(pictures + "/failed.png");
            throw;
        }
        Leave();
    }

    int PictureCount() const { return script.PictureCount(); }

private:
    bool OwnLine(std::string_view what, std::string_view rest)
    {
        if (what == "day") {
            if (!options.day) SetDay(rest);
        } else if (what == "island") {
            const std::string place = options.island.value_or(std::string(rest));
            const std::string map = place.substr(0, place.find('@'));
            if (!Resources::Exists("maps/" + map)) throw Driver::Failure("there is no map " + map);
            disk.emplace();
            server.emplace(":memory:", place);
            Start();
            Scene::Load("Launcher");
        } else if (what == "editor") {
            disk.emplace();
            Start();
            ResMgr::Init();
            L10NMgr::Init();
            TerrainEditorUICtrl::SetMapToOpen(SOURCE_FOLDER "/assets/maps", std::string(rest));
            Scene::Load("TerrainEditor");
        } else if (what == "come") {
            ComeBack(rest == "back and play");
        } else {
            return MapScript::Play(driver, what, rest);
        }
        return true;
    }

    void SetDay(std::string_view date)
    {
        auto midnight = ReadDate("yyyy-MM-dd", date);
        if (!midnight) throw Driver::Failure(Format("\"{0}\" is no day like 2027-01-05", date));
        now = *midnight + 12 * hour;
    }

    void Leave()
    {
        now = Time::LocalMilliseconds();
        loop->Handle({InputEvent::Kind::Close});
    }

    void Start()
    {
        listener.reset();
        loop.emplace();
        if (!options.web) Time::SetLocal(now, 0);
        Files::SetFolders({disk->Path("persistent"), Files::GetFolders().packaged, disk->Path("temporary")});
        if (options.screen) Device::Get().screen = ReadSize(*options.screen);
        int32_t seed = text::ToInt(options.seed.value_or("")).value_or(1);
        Random::Shared().Seed(uint64_t(seed));
        RandomMgr::SetSetPrevious(seed);
        GameSetup::Prepare();
        GameConfig::Get().DebugEnabled = options.debug.has_value();
        DesktopNative::Get().asksBeforePaying = true;
        if (options.language) GameConfig::Get().Language = *options.language;
        if (options.web) {
            GameServers::Get().FirstWebServer = *options.web;
            driver.afterFrame = [] { std::this_thread::sleep_for(std::chrono::milliseconds(2)); };
            return;
        }
        GameServers::Get().FirstWebServer = "http://localhost";
        Socket::UseMemory();
        Http::UseScript([this](const HttpRequest& request) {
            auto post = [this](auto page, auto body) { return server->Post(page, body); };
            HttpAnswer answer = conversations::Ask(conversations::Web(listener->Port(), "", post), request);
            listener->SendUnasked();
            return answer;
        });
        driver.afterFrame = [this] {
            if (distance > 0 && listener) listener->SendUnasked();
        };
        if (!server) return;
        listener.emplace(uint16_t(0),
                         [this] { return conversations::WithDelay(conversations::Play(*server), distance); });
    }

    void ComeBack(bool mayHaveChanged)
    {
        const auto left = WhatStandsThere();
        Leave();
        Start();
        Scene::Load("Launcher");
        MapScript::Play(driver, "enter", "");
        if (mayHaveChanged) return;
        const auto found = WhatStandsThere();
        std::vector<std::string> gone, added;
        std::ranges::set_difference(left, found, std::back_inserter(gone));
        std::ranges::set_difference(found, left, std::back_inserter(added));
        if (gone.empty() && added.empty()) return;
        throw Driver::Failure(Format("the island has changed meanwhile: {0} gone, {1} new",
                                     gone.empty() ? "nothing" : gone[0], added.empty() ? "nothing" : added[0]));
    }

    const Options& options;
    const std::string pictures;
    // Seconds that an answer takes.
    const double distance = text::ToDouble(options.line.value_or("")).value_or(0) / 1000;
    int64_t now = 0;
    std::optional<ScratchFolder> disk;
    std::optional<GameServer> server;
    std::optional<GameLoop> loop{std::in_place};
    std::optional<Listener> listener;
    Driver driver{*loop};
    Script script;
};

void ShowLog(LogLevel least)
{
    for (const LogLine& line : Log::TakeKept()) {
        if (line.level >= least) std::fprintf(stderr, "%s\n%s", line.text.c_str(), line.calls.c_str());
    }
}

}  // namespace

int main(int count, char** words)
{
    Options options;
    if (!ReadOptions(count, words,
                     {{"--tour", options.tour},
                      {"--play", options.play},
                      {"--island", options.island},
                      {"--day", options.day},
                      {"--language", options.language, &EnumNamesOf(LanguageTypeEnum::English)},
                      {"--screen", options.screen},
                      {"--seed", options.seed},
                      {"--line", options.line},
                      {"--debug", options.debug},
                      {"--web", options.web}})) {
        return 2;
    }
    const std::string folder = options.tour.value_or("tour"), tours = SOURCE_FOLDER "/assets/tours";
    std::vector<std::string> files;
    if (options.play) {
        files = {*options.play};
    } else {
        for (const std::string& name : Files::List(tours)) files.push_back(tours + "/" + name);
    }
    Log::SetConsole(options.debug.has_value());
    Log::Keep(!options.debug);
    int pictures = 0;
    for (const std::string& file : files) {
        std::string name = file.substr(file.rfind('/') + 1);
        name.resize(std::min(name.size(), name.rfind('.')));
        std::printf("%s: ", name.c_str());
        std::fflush(stdout);
        try {
            Tour tour(options, folder + "/" + name);
            tour.Play(file);
            pictures += tour.PictureCount();
            std::printf("%d pictures\n", tour.PictureCount());
            ShowLog(LogLevel::Warning);
        } catch (const Driver::Failure& failure) {
            std::printf("\n");
            std::fflush(stdout);  // so that the reason is the last line
            ShowLog(LogLevel::Log);
            std::fprintf(stderr, "The tour \"%s\" ended early: %s\n", name.c_str(), failure.what());
            return 1;
        }
    }
    std::printf("The tour is over: %d pictures in %s\n", pictures, folder.c_str());
}

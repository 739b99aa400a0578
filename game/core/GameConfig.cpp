#include "game/core/GameConfig.h"

#include "engine/assets/Json.h"
#include "engine/assets/Resources.h"
#include "engine/core/Game.h"

using engine::Json, engine::Resources, engine::TextAsset;

namespace {

// Throws when the file lacks any of these values, so that an incomplete build does not start.
GameConfig Read()
{
    auto file = Resources::Load<TextAsset>("config/config");
    if (!file) throw std::runtime_error("config/config.json is missing");
    const Json json = Json::Parse(file->text);
    GameConfig config;
    config.Version = json.Get<std::string>("Version");
    config.PackageName = json.Get<std::string>("PackageName");
    config.BuildTimestamp = json.Get<std::string>("BuildTimestamp");
    config.AnalyticsAppKey = json.Get<std::string>("AnalyticsAppKey");
    config.AnalyticsChannelID = json.Get<std::string>("AnalyticsChannelID");
    config.LogServer = json.Get<std::string>("LogServer");
    config.DebugEnabled = json.Get<bool>("DebugEnabled");
    config.IsPublish = json.Get<bool>("IsPublish");
    config.InternationalVersion = json.Get<bool>("InternationalVersion");
    config.IsTestFlight = json.Get<bool>("TestFlight");
    return config;
}

PerGame<std::optional<GameConfig>> S;

}  // namespace

GameConfig& GameConfig::Get()
{
    if (!S()) S() = Read();
    return *S();
}

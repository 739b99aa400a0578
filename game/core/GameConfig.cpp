#include "game/core/GameConfig.h"

#include "engine/assets/Json.h"
#include "engine/assets/Resources.h"
#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "game/core/Debug.h"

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

// The numbers of a version like 1.4.2, even with too many dots; empty for any other text.
std::vector<int32_t> ReadVersion(const std::string& version)
{
    std::vector<int32_t> numbers;
    for (const std::string& part : engine::text::Split(version, '.')) {
        if (part.empty()) continue;
        auto number = engine::text::ToInt(part);
        if (!number || *number < 0) return {};
        numbers.push_back(*number);
    }
    return numbers.size() < 3 ? std::vector<int32_t>() : numbers;
}

PerGame<std::optional<GameConfig>> S;

}  // namespace

GameConfig& GameConfig::Get()
{
    if (!S()) S() = Read();
    return *S();
}

bool GameConfig::VersionCompare(const std::string& currentVersion, const std::string& compareVersion)
{
    constexpr const char* form = "版本号必须以“.”进行分割， 且必须是数字,且必须是a.b.c的格式";
    if (currentVersion.empty() || compareVersion.empty()) {
        Debug::LogError("后台未设置版本号");
        return false;
    }
    auto current = ReadVersion(currentVersion), compare = ReadVersion(compareVersion);
    if (current.empty()) {
        Debug::LogError("当前版本号" + currentVersion + form);
    } else if (compare.empty()) {
        Debug::LogError("后台设置最低版本号" + compareVersion + form);
    } else if (current.size() != compare.size()) {
        Debug::LogError("版本号必须格式必须相同");
    } else {
        current.resize(3);  // further numbers do not count
        compare.resize(3);
        return current >= compare;
    }
    return false;
}

bool GameConfig::IsVersionLessThanTargetVersion(const std::string& compareVersion, const std::string& targetVersion)
{
    auto numbers = [](const std::string& version) {
        std::vector<int32_t> all;
        for (const std::string& part : engine::text::Split(version, '.'))
            all.push_back(engine::text::ToInt(part).value_or(0));
        return all;
    };
    const auto compare = numbers(compareVersion), target = numbers(targetVersion);
    return compare.size() == target.size() ? compare < target : compare.size() < target.size();
}

#include "game/core/Debug.h"

#include <atomic>

#include "engine/assets/Json.h"
#include "engine/assets/Resources.h"
#include "engine/core/Date.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace {

// Whether the log is written. Every thread asks this, so it belongs to the process and not to the running game.
std::atomic<bool> enabled = true;
// Switches the log on again when the game ends, for the next game.
struct EnableAtEnd {
    ~EnableAtEnd() { enabled = true; }
};
engine::PerGame<EnableAtEnd> enableAtEnd;

std::string Stamp()
{
    using engine::Time;
    return engine::FormatDate("yyyy-MM-dd HH:mm:ss.fff ", Time::LocalMilliseconds(), Time::ZoneMinutes());
}

void Write(engine::LogLevel level, std::string_view message)
{
    if (enabled && engine::Log::Heard()) engine::Log::Write(level, Stamp() + std::string(message));
}

void WriteFull(std::string_view developerName, std::string_view moduleName, std::string_view message, LogFontSize size,
               std::string_view colour)
{
    std::string line(developerName);
    if (!moduleName.empty()) line += (line.empty() ? "" : " --> ") + std::string(moduleName);
    if (!line.empty()) line += " : ";
    if (size != LogFontSize::General) line += engine::Format("<size={0}>", size);
    if (!colour.empty()) line += engine::Format("<color={0}>", colour);
    line += message;
    if (!colour.empty()) line += "</color>";
    if (size != LogFontSize::General) line += "</size>";
    Write(engine::LogLevel::Log, line);
}

// Colours of log lines: developer -> module -> "#ff7f00". A developer's own file in config/DebugAddOn replaces all that
// config/DebugAddOnSettings.json says about him.
using ModuleColours = std::map<std::string, std::map<std::string, std::string>>;

const ModuleColours& Colours()
{
    static const auto colours = [] {
        using engine::Resources, engine::TextAsset;
        auto files = Resources::LoadFolder<TextAsset>("config/DebugAddOn");
        files.push_back(Resources::Load<TextAsset>("config/DebugAddOnSettings"));
        ModuleColours all;
        for (const auto& file : files) {
            if (!file) continue;
            // Keeps the colours of developers who are in `all` already.
            engine::Guard("reading " + file->name, [&] { all.merge(engine::FromJson<ModuleColours>(file->text)); });
        }
        return all;
    }();
    return colours;
}

}  // namespace

bool Debug::Enabled() { return enabled; }

void Debug::SetEnabled(bool on)
{
    enableAtEnd();  // creates the object that switches the log on again when the game ends
    enabled = on;
}

void Debug::ReadColours() { Colours(); }

void Debug::Log(std::string_view message) { Write(engine::LogLevel::Log, message); }

void Debug::Log(std::string_view developerName, std::string_view message)
{
    WriteFull(developerName, {}, message, LogFontSize::General, {});
}

void Debug::Log(std::string_view developerName, std::string_view moduleName, std::string_view message)
{
    WriteFull(developerName, moduleName, message, LogFontSize::General, {});
}

void Debug::Log(std::string_view message, LogFontSize size, std::string_view colour)
{
    WriteFull({}, {}, message, size, colour);
}

void Debug::Log(std::string_view developerName, std::string_view moduleName, std::string_view message, LogFontSize size)
{
    std::string colour;
    if (auto developer = Colours().find(std::string(developerName)); developer != Colours().end()) {
        auto module = developer->second.find(std::string(moduleName));
        if (module != developer->second.end()) colour = module->second;
    }
    WriteFull(developerName, moduleName, message, size, colour);
}

void Debug::LogWarning(std::string_view message) { Write(engine::LogLevel::Warning, message); }

void Debug::LogError(std::string_view message) { Write(engine::LogLevel::Error, message); }

void Debug::LogException(const std::exception& exception)
{
    if (enabled) engine::Log::Write(engine::LogLevel::Exception, exception.what());
}

#include "game/devtools/console/DeviceConsoleModel.h"

#include <algorithm>
#include <optional>
#include <tuple>

#include "engine/core/ActionQueue.h"
#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "game/core/Debug.h"
#include "game/devtools/console/DeviceCommand.h"

namespace {

struct State {
    std::vector<LogCacheData> all;
    size_t cleared = 0;  // how many lines of `all` were there when the log was last cleared
};
engine::PerGame<State> S;

struct DeviceConsoleCommandData {
    std::string name;
    std::vector<std::string> paramTypeDescription;
    std::function<bool(const std::vector<std::string>&)> run;  // false if a text cannot be read as its parameter's type
};

template <class T>
struct Parameter;
template <>
struct Parameter<int32_t> {
    static const char* Name() { return "int"; }
    static std::optional<int32_t> Read(const std::string& text) { return engine::text::ToInt(text); }
};
template <>
struct Parameter<float> {
    static const char* Name() { return "float"; }
    static std::optional<float> Read(const std::string& text) { return engine::text::ToDouble(text); }
};
template <>
struct Parameter<std::string> {
    static const char* Name() { return "string"; }
    static std::optional<std::string> Read(const std::string& text) { return text; }
};

template <class Result, class... T>
DeviceConsoleCommandData Make(std::string name, Result (*operation)(T...))
{
    if (sizeof...(T) > 0) name += "+" + std::to_string(sizeof...(T));
    auto run = [operation](const std::vector<std::string>& texts) {
        if (texts.size() != sizeof...(T)) return false;
        auto text = texts.begin();
        std::tuple values{Parameter<std::decay_t<T>>::Read(*text++)...};
        auto runIfAllRead = [&](const auto&... value) {
            if (!(value && ...)) return false;
            operation(*value...);
            return true;
        };
        return std::apply(runIfAllRead, values);
    };
    return {std::move(name), {Parameter<std::decay_t<T>>::Name()...}, run};
}

const DeviceConsoleCommandData commands[] = {
    Make("AddItem", DeviceCommand::AddItem),
    Make("AddBiological", DeviceCommand::AddBiological),
    Make("ChapterWin", DeviceCommand::ChapterWin),
    Make("ChapterFailed", DeviceCommand::ChapterFailed),
};

const DeviceConsoleCommandData* Find(const std::string& name)
{
    auto found = std::find_if(std::begin(commands), std::end(commands), [&](auto& one) { return name == one.name; });
    return found == std::end(commands) ? nullptr : found;
}

void AddEntry(LogCacheData entry)
{
    entry.index = int32_t(S().all.size());
    S().all.push_back(std::move(entry));
    DeviceConsoleModel::Event_LogCacheChange().Raise();
}

}  // namespace

engine::Log::Hook DeviceConsoleModel::LogMessageReceivedThreadedCallBack()
{
    return [poster = engine::ActionQueue::Engine().MakePoster()](auto condition, auto stackTrace, auto type) {
        std::string calls = stackTrace.empty() ? engine::Log::Stack() : std::string(stackTrace);
        // Leaves out the log's own calls. Without debug information, a call is listed without its file.
        for (const char* ofTheLog : {"LogLevel", "Debug::Log", "core/Log.cpp:", "core/Debug."}) {
            size_t last = calls.rfind(ofTheLog);
            if (last != calls.npos) calls.erase(0, calls.find('\n', last) + 1);
        }
        LogCacheData entry{type, std::string(condition), std::move(calls)};
        poster.Post([entry = std::move(entry)] { AddEntry(entry); });
    };
}

std::span<const LogCacheData> DeviceConsoleModel::LogCacheList() { return std::span(S().all).subspan(S().cleared); }

void DeviceConsoleModel::ClearLog()
{
    S().cleared = S().all.size();
    Event_LogCacheChange().Raise();
}

std::string DeviceConsoleModel::WholeLog()
{
    std::string text;
    for (const LogCacheData& entry : S().all) {
        text += engine::Format("Log编号{0}\n{1}\n{2}\n\n", entry.index, entry.condition, entry.stackTrace);
    }
    return text;
}

// ---- commands

std::vector<std::string> DeviceConsoleModel::GetCommandDropDownList()
{
    std::vector<std::string> names;
    for (const DeviceConsoleCommandData& command : commands) names.push_back(command.name);
    return names;
}

std::vector<std::string> DeviceConsoleModel::GetParamTypeDescriptionList(const std::string& cmdName)
{
    const DeviceConsoleCommandData* command = Find(cmdName);
    return command ? command->paramTypeDescription : std::vector<std::string>();
}

void DeviceConsoleModel::RunAndCheckCommand(const std::string& cmdName, const std::vector<std::string>& parames)
{
    const DeviceConsoleCommandData* command = Find(cmdName);
    if (!command) return Debug::LogErrorFormat("There is no command {0}", cmdName);
    if (command->run(parames)) return;
    std::string kinds;
    for (const std::string& kind : command->paramTypeDescription) kinds += " " + kind;
    Debug::LogErrorFormat("{0} needs{1}", cmdName, kinds.empty() ? " nothing" : kinds);
}

#include "game/devtools/console/DeviceConsoleModel.h"

#include <algorithm>

#include "engine/core/ActionQueue.h"
#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "game/core/Debug.h"
#include "game/devtools/console/DeviceCommand.h"

namespace {

struct State {
    std::vector<LogCacheData> all;
    size_t cleared = 0;  // so many of them
    engine::Event<> changed;
};
engine::PerGame<State> S;

struct Command {
    const char* name;
    int32_t params;  // all of them whole numbers
    void (*run)(const std::vector<int32_t>& numbers);
};
const Command commands[] = {
    {"AddItem+1", 1, [](auto& numbers) { DeviceCommand::AddItem(numbers[0]); }},
    {"AddBiological+1", 1, [](auto& numbers) { DeviceCommand::AddBiological(numbers[0]); }},
    {"ChapterWin", 0, [](auto&) { DeviceCommand::ChapterWin(); }},
    {"ChapterFailed", 0, [](auto&) { DeviceCommand::ChapterFailed(); }},
};

const Command* Find(const std::string& name)
{
    auto found = std::find_if(std::begin(commands), std::end(commands), [&](auto& one) { return name == one.name; });
    return found == std::end(commands) ? nullptr : found;
}

// Whoever hears of it must not log, or it would never end.
void Take(LogCacheData entry)
{
    entry.index = int32_t(S().all.size());
    S().all.push_back(std::move(entry));
    S().changed.Raise();
}

}  // namespace

engine::Log::Hook DeviceConsoleModel::LogMessageReceivedThreadedCallBack()
{
    return [poster = engine::ActionQueue::Engine().MakePoster()](auto condition, auto stackTrace, auto type) {
        std::string calls = stackTrace.empty() ? engine::Log::Stack() : std::string(stackTrace);
        for (const char* ofTheLog : {"LogLevel", "Debug::Log"}) {
            calls.erase(0, calls.find('\n', calls.rfind(ofTheLog)) + 1);
        }
        LogCacheData entry{type, std::string(condition), std::move(calls)};
        poster.Post([entry = std::move(entry)] { Take(entry); });
    };
}

std::span<const LogCacheData> DeviceConsoleModel::LogCacheList() { return std::span(S().all).subspan(S().cleared); }

void DeviceConsoleModel::ClearLog()
{
    S().cleared = S().all.size();
    S().changed.Raise();
}

engine::Event<>& DeviceConsoleModel::Event_LogCacheChange() { return S().changed; }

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
    for (const Command& command : commands) names.push_back(command.name);
    return names;
}

std::vector<std::string> DeviceConsoleModel::GetParamTypeDescriptionList(const std::string& name)
{
    const Command* command = Find(name);
    return std::vector<std::string>(command ? size_t(command->params) : 0, "int");
}

void DeviceConsoleModel::RunAndCheckCommand(const std::string& name, const std::vector<std::string>& parames)
{
    const Command* command = Find(name);
    if (!command) return Debug::LogErrorFormat("There is no command {0}", name);
    std::vector<int32_t> numbers;
    for (const std::string& text : parames) {
        if (auto number = engine::text::ToInt(text)) numbers.push_back(*number);
    }
    if (int32_t(numbers.size()) != command->params) return Debug::LogErrorFormat("{0} needs whole numbers", name);
    command->run(numbers);
}

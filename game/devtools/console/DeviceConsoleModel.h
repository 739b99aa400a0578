#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Log.h"

struct LogCacheData {
    engine::LogLevel logType{};
    std::string condition, stackTrace;
    int32_t index = 0;  // counts from the start of the game
};

// What the developer console shows and does: the log of this run, and commands by their names. A command with
// parameters says how many: "AddItem+1".
class DeviceConsoleModel {
public:
    // The hook for engine::Log. It takes lines on any thread and adds them to the list on the main thread.
    static engine::Log::Hook LogMessageReceivedThreadedCallBack();
    static std::span<const LogCacheData> LogCacheList();  // the lines since the log was cleared
    static void ClearLog();
    // Handlers must not log anything, because that would add a line again, without end.
    static inline engine::GameEvent<> Event_LogCacheChange;
    static std::string WholeLog();  // as text, including the cleared lines

    static std::vector<std::string> GetCommandDropDownList();
    static std::vector<std::string> GetParamTypeDescriptionList(const std::string& cmdName);
    // An unknown command or unsuitable parameters are only reported in the log.
    static void RunAndCheckCommand(const std::string& cmdName, const std::vector<std::string>& parames);
};

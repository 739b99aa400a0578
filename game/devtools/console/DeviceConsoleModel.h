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

// What the makers' console shows and does: the log of this run, and commands by their names. A command with parameters
// says how many: "AddItem+1".
class DeviceConsoleModel {
public:
    // Takes lines from any thread, and brings them here on the main one.
    static engine::Log::Hook LogMessageReceivedThreadedCallBack();
    static std::span<const LogCacheData> LogCacheList();  // since it was cleared
    static void ClearLog();
    static engine::Event<>& Event_LogCacheChange();
    static std::string WholeLog();  // as text, the cleared lines too

    static std::vector<std::string> GetCommandDropDownList();
    static std::vector<std::string> GetParamTypeDescriptionList(const std::string& command);
    // What makes no sense is told in the log, and does nothing.
    static void RunAndCheckCommand(const std::string& command, const std::vector<std::string>& parames);
};

#pragma once
#include <exception>
#include <string_view>

#include "engine/core/Format.h"

enum class LogFontSize { Small = 5, General = 10, Big = 20, OverBig = 30 };

// Writes the game's log, from any thread. A line begins with the device's time in milliseconds, followed by the
// developer and the module, where they are given. The log is switched off for players whose log the developers do not
// collect.
class Debug {
public:
    static bool Enabled();
    static void SetEnabled(bool enabled);  // lasts until the game ends; the next game begins with the log on
    static void ReadColours();             // GameSetup calls it, before other threads log anything

    static void Log(std::string_view message);
    static void Log(std::string_view message, LogFontSize size, std::string_view colour);
    static void Log(std::string_view developerName, std::string_view message);
    static void Log(std::string_view developerName, std::string_view moduleName, std::string_view message);
    // Colours the line as config/DebugAddOnSettings.json says for the module.
    static void Log(std::string_view developerName, std::string_view moduleName, std::string_view message,
                    LogFontSize size);
    static void LogWarning(std::string_view message);
    static void LogError(std::string_view message);
    static void LogException(const std::exception& exception);

    // Nothing is formatted while the log is off.
    template <class... Args>
    static void LogFormat(std::string_view format, const Args&... args)
    {
        if (Enabled()) Log(engine::Format(format, args...));
    }
    template <class... Args>
    static void LogWarningFormat(std::string_view format, const Args&... args)
    {
        if (Enabled()) LogWarning(engine::Format(format, args...));
    }
    template <class... Args>
    static void LogErrorFormat(std::string_view format, const Args&... args)
    {
        if (Enabled()) LogError(engine::Format(format, args...));
    }
};

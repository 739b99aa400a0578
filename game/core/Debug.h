#pragma once
#include <exception>
#include <string_view>

#include "engine/core/Format.h"

enum class LogFontSize { Small = 5, General = 10, Big = 20, OverBig = 30 };

// How the game writes its log, from any thread: every line begins with the device's time to the millisecond and, where
// it is given, with whoever speaks. All of it can be switched off at once, for players whose log nobody collects.
class Debug {
public:
    static bool Enabled();
    static void SetEnabled(bool enabled);  // on again in the next game

    static void Log(std::string_view message);
    static void Log(std::string_view message, LogFontSize size, std::string_view colour);
    static void Log(std::string_view developerName, std::string_view message);
    static void Log(std::string_view developerName, std::string_view moduleName, std::string_view message);
    // On the main thread. The module has its colour from config/DebugAddOnSettings.json.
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

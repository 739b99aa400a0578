#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogLevel { Log, Warning, Error, Exception };

struct LogLine {
    LogLevel level;
    std::string text;
    std::string calls;  // the call stack of an exception, one call a line; empty for other levels
};

// The log. Any thread may write to it. A line goes to the console and to the hook, which is called on the thread that
// wrote the line. The hook gets the call stack of errors and exceptions, and an empty one for other lines. Lines that
// the hook itself writes go to the console only.
class Log {
public:
    using Hook = std::function<void(std::string_view text, std::string_view stack, LogLevel level)>;

    static void Write(LogLevel level, std::string_view text);
    static void Info(std::string_view text) { Write(LogLevel::Log, text); }
    static void Warning(std::string_view text) { Write(LogLevel::Warning, text); }
    static void Error(std::string_view text) { Write(LogLevel::Error, text); }
    // Call inside a catch block: writes the caught exception with the call stack of its throw. `during` says what was
    // being done.
    static void Exception(std::string_view during);

    // Replaces the hook; an empty one removes it, and so does the end of the game. Waits until no thread is inside the
    // old hook, so a hook must not call this.
    static void SetHook(Hook hook);
    // Whether the console shows the log, and from which level on. Tests keep the console quiet.
    static void SetConsole(bool on, LogLevel least = LogLevel::Log);

    // False if a line written now would go nowhere, so that the caller need not build its text.
    static bool Heard();

    // While this is on, every line is also kept in memory, including those that the hook writes, until TakeKept returns
    // them.
    static void Keep(bool on);
    static std::vector<LogLine> TakeKept();

    // The current call stack as text, the innermost call first.
    static std::string Stack();
};

// Calls f and logs an exception that f throws, so that one failure does not stop the caller. Returns false after an
// exception.
template <class F>
bool Guard(std::string_view during, F&& f)
{
    try {
        f();
        return true;
    } catch (...) {
        Log::Exception(during);
        return false;
    }
}

}  // namespace engine

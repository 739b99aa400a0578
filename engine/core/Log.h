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
    std::string calls;  // that led to an exception, a line each
};

// One line into the log, from any thread. The hook hears every line on the thread that wrote it; errors and exceptions
// come with the calls that led there, other lines with an empty stack. What the hook itself writes goes to the console
// only.
class Log {
public:
    using Hook = std::function<void(std::string_view text, std::string_view stack, LogLevel level)>;

    static void Write(LogLevel level, std::string_view text);
    static void Info(std::string_view text) { Write(LogLevel::Log, text); }
    static void Warning(std::string_view text) { Write(LogLevel::Warning, text); }
    static void Error(std::string_view text) { Write(LogLevel::Error, text); }
    // Inside a catch block: writes what was caught, with the calls that led to its throw.
    static void Exception(std::string_view during);

    // The hook ends with the game. It returns once no other thread is inside the old hook.
    static void SetHook(Hook hook);
    static void SetConsole(bool on);  // tests keep the console quiet

    // Whether a line written now reaches anyone. Otherwise a text that takes long to make need not be made.
    static bool Heard();

    // From now on every line is also kept, the hook's own ones included, until TakeKept hands them over.
    static void Keep(bool on);
    static std::vector<LogLine> TakeKept();

    // The present calls as text, the innermost first.
    static std::string Stack();
};

// Calls f and logs whatever leaves it, so that one failure ends only the call it came from. Tells whether f came
// through.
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

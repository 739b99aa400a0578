#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>
#include <shared_mutex>

#include "engine/core/Calls.h"
#include "engine/core/Game.h"

namespace engine {
namespace {

// These are global and not PerGame, because other threads write lines too, and so does code between two games.
std::mutex outputLock;
bool console = true;
LogLevel leastOnConsole = LogLevel::Log;
bool keeping = false;
std::vector<LogLine> kept;

std::shared_mutex hookLock;
Log::Hook hook;
thread_local bool insideHook = false;

struct HookRemover {
    ~HookRemover() { Log::SetHook({}); }
};
PerGame<HookRemover, Ends::First> hookRemover;

void Print(LogLevel level, std::string_view text, std::string_view calls)
{
    static constexpr const char* prefixes[] = {"", "warning: ", "error: ", "exception: "};
    std::lock_guard guard(outputLock);
    // Only exceptions are printed with their call stack, and only up to engine::Guard: the calls outside it are always
    // the same.
    calls = level == LogLevel::Exception ? calls.substr(0, calls.find("engine::Guard")) : "";
    calls = calls.substr(0, calls.rfind('\n') + 1);  // without the beginning of Guard's own line
    if (console && level >= leastOnConsole) {
        std::fprintf(stderr, "%s%.*s\n", prefixes[int(level)], int(text.size()), text.data());
        std::fprintf(stderr, "%.*s", int(calls.size()), calls.data());
    }
    if (keeping) kept.push_back({level, std::string(text), std::string(calls)});
}

// The exception that is being handled, as its type and message.
std::string Caught()
{
    try {
        throw;
    } catch (const std::exception& e) {
        return Calls::Readable(typeid(e).name()) + ": " + e.what();
    } catch (...) {
        return "something that is no std::exception";
    }
}

void Report(LogLevel level, std::string_view text, std::string calls)
{
    Print(level, text, calls);
    if (insideHook) return;
    std::shared_lock guard(hookLock);
    if (!hook) return;
    insideHook = true;
    if (level >= LogLevel::Error && calls.empty()) calls = Calls::Here();
    try {
        hook(text, calls, level);
    } catch (...) {
        Print(LogLevel::Exception, Caught() + " (in the hook of the log)", Calls::OfException());
    }
    insideHook = false;
}

}  // namespace

void Log::Write(LogLevel level, std::string_view text) { Report(level, text, {}); }

void Log::Exception(std::string_view during)
{
    Report(LogLevel::Exception, Caught() + " (" + std::string(during) + ")", Calls::OfException());
}

std::string Log::Stack() { return Calls::Here(); }

void Log::SetHook(Hook next)
{
    if (next) hookRemover();  // creates it, so that the end of the game destroys it
    std::unique_lock guard(hookLock);
    std::swap(hook, next);
}

void Log::SetConsole(bool on, LogLevel least)
{
    std::lock_guard guard(outputLock);
    console = on;
    leastOnConsole = least;
}

bool Log::Heard()
{
    {
        std::lock_guard output(outputLock);
        if (console || keeping) return true;
    }
    // To avoid a deadlock, hookLock is taken only after outputLock is released: a hook that writes a line holds
    // hookLock and then takes outputLock.
    std::shared_lock guard(hookLock);
    return bool(hook);
}

void Log::Keep(bool on)
{
    std::lock_guard guard(outputLock);
    keeping = on;
    if (!on) kept.clear();
}

std::vector<LogLine> Log::TakeKept()
{
    std::lock_guard guard(outputLock);
    return std::exchange(kept, {});
}

}  // namespace engine

#include "engine/core/Log.h"

#include <backtrace.h>
#include <cxxabi.h>

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <shared_mutex>

#include "engine/core/Game.h"

namespace engine {
namespace {

// Lines come from every thread and also between two games, so this is the process's and not the game's.
std::mutex outputLock;
bool console = true;
bool keeping = false;
std::vector<LogLine> kept;

std::shared_mutex hookLock;
Log::Hook hook;
thread_local bool insideHook = false;

struct HookEnd {
    ~HookEnd() { Log::SetHook({}); }
};
PerGame<HookEnd, Ends::First> hookEnd;

void Print(LogLevel level, std::string_view text)
{
    static constexpr const char* prefixes[] = {"", "warning: ", "error: ", "exception: "};
    std::lock_guard guard(outputLock);
    if (console) std::fprintf(stderr, "%s%.*s\n", prefixes[int(level)], int(text.size()), text.data());
    if (keeping) kept.push_back({level, std::string(text)});
}

// Then the stack merely says less.
void Unreadable(void*, const char*, int) {}

std::string Demangled(const char* name)
{
    int status = 0;
    char* readable = abi::__cxa_demangle(name, nullptr, nullptr, &status);
    std::string result = readable ? readable : name;
    std::free(readable);
    return result;
}

// What one reads of the program's own symbols is kept for the next time.
backtrace_state* Symbols()
{
    static backtrace_state* symbols = backtrace_create_state(nullptr, true, Unreadable, nullptr);
    return symbols;
}

// One call a line: "Shop::Buy(int) game/shop/Shop.cpp:41". Without debug information the name alone remains.
int AddCall(void* into, uintptr_t address, const char* file, int line, const char* function)
{
    std::string& all = *static_cast<std::string*>(into);
    std::string name;
    if (function) {
        name = Demangled(function);
    } else {
        backtrace_syminfo(
            Symbols(), address,
            [](void* name, uintptr_t, const char* symbol, uintptr_t, uintptr_t) {
                if (symbol) *static_cast<std::string*>(name) = Demangled(symbol);
            },
            Unreadable, &name);
    }
    if (name.empty()) return 0;
    all += name;
    if (file) all += " " + std::string(file) + ":" + std::to_string(line);
    all += '\n';
    return 0;
}

}  // namespace

void Log::Write(LogLevel level, std::string_view text)
{
    Print(level, text);
    if (insideHook) return;
    std::shared_lock guard(hookLock);
    if (!hook) return;
    insideHook = true;
    try {
        hook(text, level >= LogLevel::Error ? Stack() : "", level);
    } catch (const std::exception& e) {
        Print(LogLevel::Exception, std::string("in the hook of the log: ") + e.what());
    }
    insideHook = false;
}

void Log::Exception(std::string_view during)
{
    std::string text;
    try {
        throw;
    } catch (const std::exception& e) {
        text = Demangled(typeid(e).name()) + ": " + e.what();
    } catch (...) {
        text = "of an unknown kind";
    }
    Write(LogLevel::Exception, text + " (" + std::string(during) + ")");
}

void Log::SetHook(Hook next)
{
    if (next) hookEnd();
    std::unique_lock guard(hookLock);
    std::swap(hook, next);
}

void Log::SetConsole(bool on)
{
    std::lock_guard guard(outputLock);
    console = on;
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

std::string Log::Stack()
{
    std::string all;
    backtrace_full(Symbols(), 1, AddCall, Unreadable, &all);
    return all;
}

}  // namespace engine

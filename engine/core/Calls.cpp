#include "engine/core/Calls.h"

#include <backtrace.h>
#include <cxxabi.h>
#include <dlfcn.h>

#include <cstdlib>
#include <cstring>
#include <exception>
#include <typeinfo>

namespace engine {
namespace {

// The error callback for libbacktrace. Symbols that cannot be read are merely missing from the text.
void Unreadable(void*, const char*, int) {}

// Made once, because libbacktrace caches the program's symbols in it.
backtrace_state* Symbols()
{
    static backtrace_state* symbols = backtrace_create_state(nullptr, true, Unreadable, nullptr);
    return symbols;
}

// The last exception that this thread has thrown, with the stack of the throw.
struct Thrown {
    const void* exception = nullptr;
    uintptr_t calls[40];
    size_t count = 0;
};
thread_local Thrown thrown;

// Shortens "bool Shop::Buy(int) const" to "bool Shop::Buy", which is enough beside the file and line.
void CutParameters(std::string& name)
{
    int open = 0;
    for (size_t at = name.size(); at-- > 0;) {
        if (name[at] == ')') open++;
        if (name[at] == '(' && --open == 0) {
            name.resize(at);
            return;
        }
    }
}

// The symbol table also has the names of functions without debug information.
std::string NameFromSymbolTable(uintptr_t call)
{
    std::string name;
    auto store = [](void* name, uintptr_t, const char* symbol, uintptr_t, uintptr_t) {
        if (symbol) *static_cast<std::string*>(name) = Calls::Readable(symbol);
    };
    backtrace_syminfo(Symbols(), call, store, Unreadable, &name);
    return name;
}

// Adds a line for the call, and further ones for the functions into which it was inlined.
void Add(std::string& all, uintptr_t call)
{
    auto add = [](void* all, uintptr_t call, const char* file, int line, const char* function) {
        std::string name = function ? Calls::Readable(function) : NameFromSymbolTable(call);
        if (name.empty() || (file && std::strncmp(file, "/usr/", 5) == 0)) return 0;
        if (file) {
            while (std::strncmp(file, "./", 2) == 0) file += 2;
            CutParameters(name);
            name += " " + std::string(file) + ":" + std::to_string(line);
        }
        *static_cast<std::string*>(all) += name + '\n';
        return 0;
    };
    backtrace_pcinfo(Symbols(), call, add, Unreadable, &all);
}

}  // namespace

std::string Calls::Readable(const char* mangled)
{
    int status = 0;
    char* readable = abi::__cxa_demangle(mangled, nullptr, nullptr, &status);
    std::string name = readable ? readable : mangled;
    std::free(readable);
    return name;
}

std::string Calls::Here()
{
    std::string all;
    auto add = [](void* all, uintptr_t call) {
        Add(*static_cast<std::string*>(all), call);
        return 0;
    };
    backtrace_simple(Symbols(), 1, add, Unreadable, &all);
    return all;
}

std::string Calls::OfException()
{
    // An exception_ptr consists only of the address of the exception object.
    std::exception_ptr present = std::current_exception();
    const void* exception = nullptr;
    static_assert(sizeof(present) == sizeof(exception));
    std::memcpy(&exception, &present, sizeof(exception));
    if (!exception || exception != thrown.exception) return Here();

    std::string all;
    for (size_t i = 0; i < thrown.count; i++) Add(all, thrown.calls[i]);
    return all;
}

}  // namespace engine

// Replaces the C++ runtime's function for throwing: notes the stack of every throw, then calls the runtime's own.
extern "C" void __cxa_throw(void* exception, std::type_info* type, void (*destroy)(void*))
{
    using namespace engine;
    thrown.exception = exception;
    thrown.count = 0;
    auto note = [](void*, uintptr_t call) {
        thrown.calls[thrown.count++] = call;
        return thrown.count == std::size(thrown.calls) ? 1 : 0;
    };
    backtrace_simple(Symbols(), 1, note, Unreadable, nullptr);

    static const auto next = reinterpret_cast<decltype(&__cxa_throw)>(dlsym(RTLD_NEXT, "__cxa_throw"));
    next(exception, type, destroy);
    std::abort();
}

#pragma once
#include <string>

namespace engine {

// Call stacks as text, for people who look for a fault: one call a line, the innermost first. Calls in the headers of
// libraries are left out. Without debug information a line holds only the function's name.
class Calls {
public:
    static std::string Here();
    // The call stack at which the exception that is being handled was thrown; the current call stack if that is
    // unknown.
    static std::string OfException();

    // Demangles the name of a type or function.
    static std::string Readable(const char* mangled);
};

}  // namespace engine

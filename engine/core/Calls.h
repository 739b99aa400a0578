#pragma once
#include <string>

namespace engine {

// The calls that led to a moment, for people who look for a fault: one a line, the innermost first, without those
// inside libraries' headers. A program without debug information tells the names only.
class Calls {
public:
    static std::string Here();
    // Those that led to the throw of the exception being handled, for where it is caught tells little. The present ones
    // where they are not known.
    static std::string OfException();

    // A type's or function's name as it stands in the source.
    static std::string Readable(const char* mangled);
};

}  // namespace engine

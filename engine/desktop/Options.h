#pragma once
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class EnumNames;

// What a program was started with, in any order: --day 2027-01-05 --debug. An option may do without a word of its own
// and is empty then.
struct Option {
    std::string_view name;
    std::optional<std::string>& word;
    const EnumNames* words = nullptr;  // all that it takes, where not every word will do
};

// False where something else stands there; that is told on the standard error, with all that is known.
bool ReadOptions(int count, char** words, std::initializer_list<Option> known);

}  // namespace engine

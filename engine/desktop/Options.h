#pragma once
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class EnumNames;

// An option with which a program can be started, like --day 2027-01-05 or --debug. ReadOptions sets `word` to the text
// after the name, or to "" if there is none. It stays nullopt if the option was not given.
struct Option {
    std::string_view name;
    std::optional<std::string>& word;
    const EnumNames* words = nullptr;  // the allowed words; null if all are allowed
};

// Reads the options from the command line, in any order. False for an unknown option or word, with a message on the
// standard error.
bool ReadOptions(int count, char** words, std::initializer_list<Option> known);

}  // namespace engine

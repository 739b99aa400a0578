#pragma once
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

// An error that stops the packer. Its text is the only line that is printed.
struct Failure : std::runtime_error {
    using runtime_error::runtime_error;
};

// One line of a list that people write: words, then key=value pairs. Each error message names the file and the line.
class Line {
public:
    // The lines of a file; "#" begins a comment.
    static std::vector<Line> ReadFile(const std::string& path);
    static std::vector<Line> Read(const std::string& file, std::string_view text);

    std::vector<std::string> words;
    bool indented = false;

    // Take each value once. Finish throws when the line has keys that were not taken.
    std::string Take(const std::string& key, const std::string& otherwise = "");
    float TakeNumber(const std::string& key, float otherwise);
    std::vector<float> TakeNumbers(const std::string& key);
    bool Has(const std::string& key) const { return values.contains(key); }
    void Finish() const;

    float Number(std::string_view text) const;
    [[noreturn]] void Fail(const std::string& fault) const;
    const std::string& Place() const { return place; }

private:
    std::string place;
    std::map<std::string, std::string> values;
};

}  // namespace pack

#include "tools/pack/Line.h"

#include "engine/assets/Files.h"
#include "engine/core/Text.h"

namespace pack {

std::vector<Line> Line::ReadFile(const std::string& path)
{
    auto text = engine::Files::ReadText(path);
    if (!text) throw Failure(path + ": cannot be read");
    return Read(path, *text);
}

std::vector<Line> Line::Read(const std::string& file, std::string_view text)
{
    std::vector<Line> lines;
    int number = 0;
    for (const std::string& row : engine::text::Split(text, '\n')) {
        Line line;
        line.place = file + ":" + std::to_string(++number);
        line.indented = row.starts_with(' ');
        for (const std::string& piece : engine::text::Split(row, ' ')) {
            std::string word(engine::text::Trim(piece));
            if (word.empty()) continue;
            if (word[0] == '#') break;
            size_t equals = word.find('=');
            if (equals == std::string::npos) {
                line.words.push_back(std::move(word));
            } else if (!line.values.emplace(word.substr(0, equals), word.substr(equals + 1)).second) {
                line.Fail("the key " + word.substr(0, equals) + " is given twice");
            }
        }
        if (line.words.empty() && !line.values.empty()) line.Fail("a line begins with a name");
        if (!line.words.empty()) lines.push_back(std::move(line));
    }
    return lines;
}

std::string Line::Take(const std::string& key, const std::string& otherwise)
{
    auto value = values.extract(key);
    return value ? value.mapped() : otherwise;
}

float Line::TakeNumber(const std::string& key, float otherwise) { return Has(key) ? Number(Take(key)) : otherwise; }

std::vector<float> Line::TakeNumbers(const std::string& key)
{
    std::vector<float> numbers;
    if (!Has(key)) return numbers;
    for (const std::string& part : engine::text::Split(Take(key), ',')) numbers.push_back(Number(part));
    return numbers;
}

void Line::Finish() const
{
    if (!values.empty()) Fail("unknown key: " + values.begin()->first);
}

float Line::Number(std::string_view text) const
{
    auto number = engine::text::ToDouble(text);
    if (!number) Fail("not a number: " + std::string(text));
    return float(*number);
}

void Line::Fail(const std::string& fault) const { throw Failure(place + ": " + fault); }

}  // namespace pack

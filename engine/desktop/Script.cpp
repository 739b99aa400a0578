#include "engine/desktop/Script.h"

#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/Screenshot.h"
#include "engine/scene/FieldTypes.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

std::optional<Vec2> ReadPlace(std::string_view word)
{
    Vec2 place;
    if (!ReadField(word, place)) return {};
    return place * Device::ScreenSize() / Canvas::reference.x * Vec2{1, Canvas::reference.x / Canvas::reference.y};
}

constexpr std::pair<std::string_view, Key> keys[] = {
    {"Enter", Key::Enter}, {"Escape", Key::Escape}, {"Backspace", Key::Backspace}, {"Tab", Key::Tab}};

}  // namespace

void Script::Play(std::string_view text)
{
    int number = 0;
    for (const std::string& line : text::Split(text, '\n')) {
        number++;
        std::string_view words = text::Trim(line);
        if (words.empty() || words[0] == '#') continue;
        try {
            PlayLine(words);
        } catch (const Driver::Failure& failure) {
            throw Driver::Failure(Format("line {0}, \"{1}\": {2}", number, words, failure.what()));
        }
    }
}

void Script::PlayFile(const std::string& path)
{
    auto text = Files::ReadText(path);
    if (!text) throw Driver::Failure("there is no file " + path);
    Play(*text);
}

std::optional<Vec2> Script::FindPlace(std::string_view word) const
{
    std::optional<Vec2> place = ReadPlace(word);
    return place || !namedPlace ? place : namedPlace(word);
}

void Script::PlayLine(std::string_view line)
{
    std::vector<std::string> words = text::Split(line, ' ');
    const std::string what = words[0];
    words.resize(4);  // the command and up to three arguments; missing ones are empty
    std::string rest(text::Trim(line.substr(what.size())));
    auto number = [&](size_t at, double otherwise) { return text::ToDouble(words[at]).value_or(otherwise); };
    auto place = [&](size_t at) {
        if (auto found = FindPlace(words[at])) return *found;
        throw Driver::Failure("no such place");
    };

    if (what == "wait") {
        driver.Step(number(1, 1));
    } else if (what == "tap") {
        if (auto at = FindPlace(words[1])) {
            driver.Tap(*at);
        } else {
            driver.Tap(rest);
        }
    } else if (what == "drag") {
        driver.Drag(place(1), place(2), number(3, 0.5));
    } else if (what == "hold") {
        driver.Hold(place(1), place(2), number(3, 0.5));
    } else if (what == "release") {
        driver.Release();
    } else if (what == "pinch") {
        driver.Pinch(place(1), float(number(2, 100)), float(number(3, 200)));
    } else if (what == "type") {
        driver.Type(rest);
    } else if (what == "press") {
        auto key = std::find_if(std::begin(keys), std::end(keys), [&](auto& one) { return one.first == rest; });
        if (key == std::end(keys)) throw Driver::Failure("no such key");
        driver.Press(key->second);
    } else if (what == "wheel") {
        driver.Wheel(place(1), float(number(2, 1)));
    } else if (what == "await") {
        for (int tenth = 0; tenth < 300 && !driver.Visible(rest); tenth++) driver.Step(0.1);
        if (!driver.Visible(rest)) throw Driver::Failure("the node did not appear");
    } else if (what == "expect") {
        if (!driver.Visible(rest)) throw Driver::Failure("the node is not visible");
    } else if (what == "picture") {
        if (pictures.empty()) return;
        std::string file = Format("{0}/{1:D2}_{2}.png", pictures, ++count, rest);
        if (!Screenshot::Save(file)) throw Driver::Failure("the picture could not be saved");
    } else if (!ownLine || !ownLine(driver, what, rest)) {
        throw Driver::Failure("no such command");
    }
}

}  // namespace engine

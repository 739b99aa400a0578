#include "engine/scene/TemplateText.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace engine {
namespace {

using Line = std::unique_ptr<Blueprint>;

// Splits a line at its spaces. Quotes keep words together, \n stands for a line break, and a word that begins with #
// begins a comment.
std::vector<std::string> Words(std::string_view line)
{
    std::vector<std::string> words;
    size_t at = 0;
    while (true) {
        at = line.find_first_not_of(" \r", at);
        if (at == line.npos || line[at] == '#') return words;
        std::string word;
        bool quoted = false;
        for (; at < line.size() && (quoted || (line[at] != ' ' && line[at] != '\r')); at++) {
            if (line[at] == '"') {
                quoted = !quoted;
            } else if (line.substr(at, 2) == "\\n") {
                word += '\n';
                at++;
            } else {
                word += line[at];
            }
        }
        words.push_back(std::move(word));
    }
}

// Moves keys from one line to another.
void MoveKeys(Blueprint& from, Blueprint& to, std::initializer_list<std::string_view> keys)
{
    for (std::string_view wanted : keys) {
        auto at =
            std::find_if(from.keyValues.begin(), from.keyValues.end(), [&](auto& key) { return key.name == wanted; });
        if (at == from.keyValues.end()) continue;
        to.keyValues.push_back(std::move(*at));
        from.keyValues.erase(at);
    }
}

Line Inner(const Blueprint& of, std::string kind, std::string name)
{
    auto line = std::make_unique<Blueprint>();
    line->source = of.source;
    line->kind = std::move(kind);
    line->name = std::move(name);
    line->keyValues.push_back({"at", "fill"});
    return line;
}

// Replaces lines like "slot*5 step=110,0" by slot_0 to slot_4, each a step further on than the one before. Also adds
// the inner nodes of widgets.
void Expand(std::vector<Line>& lines)
{
    std::vector<Line> all;
    for (Line& line : lines) {
        Expand(line->children);
        AddInnerNodes(*line);
        size_t star = line->name.find('*');
        if (star == std::string::npos) {
            all.push_back(std::move(line));
            continue;
        }
        int count = text::ToInt(std::string_view(line->name).substr(star + 1)).value_or(0);
        std::string name = line->name.substr(0, star);
        Vec2 step;
        if (const std::string* text = line->Find("step")) ReadField(*text, step);
        std::erase_if(line->keyValues, [](auto& key) { return key.name == "step"; });
        line->numbers.resize(std::max<size_t>(line->numbers.size(), 2));
        for (int i = 0; i < count; i++) {
            Line copy = line->Clone();
            copy->name = Format("{0}_{1}", name, i);
            copy->numbers[0] += step.x * float(i);
            copy->numbers[1] += step.y * float(i);
            all.push_back(std::move(copy));
        }
    }
    lines = std::move(all);
}

}  // namespace

void AddInnerNodes(Blueprint& line)
{
    if (line.kind == "btn") {
        Line picture = Inner(line, line.Find("sprite") ? "img" : "node", "ButtonAnimation");
        MoveKeys(line, *picture, {"sprite", "color"});
        if (line.Find("text")) {
            Line words = Inner(line, "txt", "ButtonText");
            MoveKeys(line, *words, {"text", "size", "style"});
            line.children.insert(line.children.begin(), std::move(words));
        }
        line.children.insert(line.children.begin(), std::move(picture));
    } else if (line.kind == "scroll" || line.kind == "list") {
        Line content = Inner(line, "node", "ScrollContent");
        content->children = std::move(line.children);
        line.children.clear();
        line.children.push_back(std::move(content));
    }
}

std::vector<std::unique_ptr<Blueprint>> ReadTemplates(std::string_view text, const std::string& source)
{
    std::vector<Line> roots;
    std::vector<Blueprint*> above;  // the latest line at each depth
    int number = 0;
    for (const std::string& raw : text::Split(text, '\n')) {
        number++;
        std::vector<std::string> words = Words(raw);
        if (words.empty()) continue;
        std::string place = Format("{0}:{1}", source, number);
        size_t spaces = raw.find_first_not_of(' ');
        if (spaces % 2 || spaces / 2 > above.size()) {
            Log::Error(place + ": a line must be indented two spaces deeper than its parent");
            continue;
        }
        if (words.size() < 2) {
            Log::Error(place + ": a line needs a kind and a name");
            continue;
        }
        auto line = std::make_unique<Blueprint>();
        line->source = place;
        line->kind = words[0];
        line->name = words[1];
        for (size_t i = 2; i < words.size(); i++) {
            size_t equals = words[i].find('=');
            auto value = text::ToDouble(words[i]);
            if (value && line->keyValues.empty() && line->numbers.size() < 4) {
                line->numbers.push_back(float(*value));
            } else if (equals == std::string::npos) {
                line->keyValues.push_back({words[i], ""});
            } else {
                line->keyValues.push_back({words[i].substr(0, equals), words[i].substr(equals + 1)});
            }
        }
        above.resize(spaces / 2);
        auto& siblings = above.empty() ? roots : above.back()->children;
        above.push_back(line.get());
        siblings.push_back(std::move(line));
    }
    Expand(roots);
    return roots;
}

}  // namespace engine

#include "engine/motion/SkeletonData.h"

#include "engine/assets/Resources.h"
#include "engine/core/Dict.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/TemplateText.h"

namespace engine {

namespace {

struct State {
    Dict<std::string, std::shared_ptr<const SkeletonData>> loaded;
};
PerGame<State> S;

constexpr std::string_view channels[] = {"x", "y", "turn", "width", "height", "alpha"};

// The moves of a skeleton that is a single sprite.
constexpr std::string_view pictureMoves = R"(
move idle 2
  key picture width=0:1;1:0.98;2:1 height=0:1;1:1.03;2:1
move interact 0.8
  key picture y=0:0;0.2:0.12;0.4:0;0.6:0.06;0.8:0 turn=0:0;0.2:5;0.4:0;0.6:-5;0.8:0
move attack 1 shoot=0.3
  key picture x=0:0;0.2:-0.1;0.3:0.25;0.6:0;1:0 turn=0:0;0.2:8;0.3:-12;0.6:0;1:0
)";

void ReadParts(const Blueprint& line, int parent, SkeletonData& data)
{
    const int number = int(data.parts.size());
    const std::string* sprite = line.Find("sprite");
    const Vec2 place = line.numbers.size() < 2 ? Vec2() : Vec2(line.numbers[0], line.numbers[1]);
    data.parts.push_back({line.name, parent, place, sprite ? Sprites::Get(*sprite) : nullptr});
    for (const auto& child : line.children) ReadParts(*child, number, data);
}

void ReadMove(const Blueprint& line, SkeletonData& data)
{
    SkeletonData::Move move{line.name, line.numbers.empty() ? 0 : line.numbers[0]};
    for (const auto& [name, value] : line.keyValues) move.moments.push_back({text::ToDouble(value).value_or(0), name});
    std::stable_sort(move.moments.begin(), move.moments.end(), [](auto& a, auto& b) { return a.time < b.time; });
    for (const auto& child : line.children) {
        const int part = data.PartNumber(child->name);
        if (part < 0) Log::Error(child->source + ": there is no part " + child->name);
        for (const auto& [name, value] : child->keyValues) {
            const auto channel = std::find(std::begin(channels), std::end(channels), name);
            Curve curve;
            if (channel == std::end(channels) || !ReadField(value, curve)) {
                Log::Error(child->source + ": cannot read " + name + "=" + value);
            } else if (part >= 0) {
                move.curves.push_back(
                    {size_t(part), SkeletonData::Channel(channel - std::begin(channels)), std::move(curve)});
            }
        }
    }
    data.moves.push_back(std::move(move));
}

}  // namespace

const SkeletonData::Move* SkeletonData::Find(std::string_view move) const
{
    for (const Move& one : moves) {
        if (one.name == move) return &one;
    }
    return nullptr;
}

int SkeletonData::PartNumber(std::string_view name) const
{
    for (size_t i = 0; i < parts.size(); i++) {
        if (parts[i].name == name) return int(i);
    }
    return -1;
}

SkeletonData SkeletonData::Read(std::string_view text, const std::string& source)
{
    SkeletonData data;
    const auto lines = ReadTemplates(text, source);
    for (const auto& line : lines) {
        if (line->kind == "part") ReadParts(*line, -1, data);
    }
    for (const auto& line : lines) {
        if (line->kind == "move") {
            ReadMove(*line, data);
        } else if (line->kind != "part") {
            Log::Error(line->source + ": a skeleton has lines \"part\" and \"move\", but no \"" + line->kind + "\"");
        }
    }
    return data;
}

std::shared_ptr<const SkeletonData> SkeletonData::Load(const std::string& name)
{
    std::shared_ptr<const SkeletonData>& data = S().loaded[name];
    if (data) return data;
    const std::string path = "skeletons/" + name;
    if (auto file = Resources::Load<TextAsset>(path)) {
        data = std::make_shared<SkeletonData>(Read(file->text, path));
    } else {
        data = std::make_shared<SkeletonData>(
            Read("part picture 0 0 sprite=\"" + name + "\"" + std::string(pictureMoves), name));
    }
    return data;
}

void SkeletonData::Add(const std::string& name, std::string_view text)
{
    S().loaded[name] = std::make_shared<SkeletonData>(Read(text, name));
}

}  // namespace engine

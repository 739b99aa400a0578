#include "game/map/records/DrawnMap.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "engine/core/Text.h"

namespace {

constexpr std::array<std::string_view, 4> pictureNames = {"ground", "dead", "locks", "things"};

// The words of a line, without the remark that begins with #.
std::vector<std::string> Words(std::string_view line)
{
    std::vector<std::string> words;
    for (const std::string& piece : engine::text::Split(line, ' ')) {
        std::string word(engine::text::Trim(piece));
        if (word.empty()) continue;
        if (word[0] == '#') break;
        words.push_back(std::move(word));
    }
    return words;
}

constexpr const char* bridge = "=";  // in the picture of the ground

bool IsNothing(const std::string& sign) { return sign == "." || sign == "~" || sign == ".." || sign == bridge; }

int32_t& Value(MapGridGameData& cell, size_t layer)
{
    int32_t* const values[] = {&cell.hasVegetation, &cell.purificationLevel, &cell.sealLockId, &cell.entityId};
    return *values[layer];
}

}  // namespace

DrawnMap::DrawnMap(std::string file, std::string_view text)
    : file(std::move(file)), lines(engine::text::Split(text, '\n'))
{
    Read();
    ReadMap();
}

std::string DrawnMap::Blank(std::string_view about)
{
    std::string text = "# " + std::string(about) + "\n";
    for (std::string_view name : pictureNames) text += "\n" + std::string(name) + "\n";
    return text;
}

void DrawnMap::Fail(size_t line, const std::string& complaint) const
{
    throw std::runtime_error(file + ":" + std::to_string(line + 1) + ": " + complaint);
}

void DrawnMap::Read()
{
    std::optional<size_t> current;
    Keys known, own;
    for (size_t i = 0; i < lines.size(); i++) {
        std::vector<std::string> words = Words(lines[i]);
        if (words.empty()) continue;
        auto name = std::find(pictureNames.begin(), pictureNames.end(), words[0]);
        if (name != pictureNames.end()) {
            current = size_t(name - pictureNames.begin());
            if (!pictures[*current].rows.empty()) Fail(i, "the picture " + words[0] + " is given twice");
            pictures[*current] = {i, {}, {}, std::exchange(own, {}), known};  // a picture's keys stand above its name
        } else if (words[0] == "key") {
            auto number = words.size() == 3 ? engine::text::ToInt(words[2]) : std::nullopt;
            if (!number) Fail(i, "a key has a letter and a number: key A 101");
            if (!own.emplace(words[1], *number).second) Fail(i, "the key " + words[1] + " is given twice");
            known[words[1]] = *number;
        } else {
            if (!current) Fail(i, "this line belongs to none of the pictures ground, dead, locks and things");
            Drawn& picture = pictures[*current];
            picture.rows.push_back(i);
            picture.signs.push_back(std::move(words));
        }
    }
}

// ".", "..", "~" and "=" stand for nothing, and numbers for themselves. A letter stands for the number that its key
// line gives. In "f3" that number is a merge chain, and the sign stands for the chain's third object.
int32_t DrawnMap::ValueOf(Layer layer, const std::string& sign, size_t line) const
{
    if (IsNothing(sign)) return 0;
    if (auto number = engine::text::ToInt(sign)) return *number;
    const Keys& keys = pictures[layer].known;
    auto key = keys.find(sign.substr(0, 1));
    auto level = sign.size() > 1 ? engine::text::ToInt(sign.substr(1)) : std::nullopt;
    if (key == keys.end() || (sign.size() > 1 && !level)) Fail(line, "the sign " + sign + " has no key");
    return level ? key->second * 100 + *level : key->second;
}

void DrawnMap::ReadMap()
{
    const Drawn& ground = pictures[Ground];
    size_t width = ground.signs.empty() ? 0 : ground.signs[0].size(), height = ground.signs.size();
    map = {int32_t(width), int32_t(height), {}, {}};
    for (int32_t x = 0; x < map.width; x++) {
        for (int32_t y = 0; y < map.height; y++) map.playerDataList.push_back({x, y});
    }
    for (Layer layer : {Ground, Dead, Locks, Things}) {
        const Drawn& picture = pictures[layer];
        for (size_t row = 0; row < picture.signs.size(); row++) {
            const size_t y = height - 1 - row;  // the picture's top row has the largest y
            for (size_t x = 0; x < picture.signs[row].size(); x++) {
                int32_t value = ValueOf(layer, picture.signs[row][x], picture.rows[row]);
                if (x < width && row < height) Value(map.playerDataList[x * height + y], layer) = value;
            }
            if (picture.signs[row].size() != width) Fail(picture.rows[row], "this row is not as long as the first one");
        }
        if (picture.signs.size() != height) {
            throw std::runtime_error(file + ": the picture " + std::string(pictureNames[layer]) +
                                     " has not as many rows as the ground");
        }
    }
    for (MapGridGameData& cell : map.playerDataList) {
        const std::string& sign = ground.signs[height - 1 - size_t(cell.y)][size_t(cell.x)];
        cell.hasTerrain = sign == bridge ? 2 : cell.hasVegetation ? 1 : 0;
    }
}

// ---- drawing

void DrawnMap::Draw(const MapDataCache& changed)
{
    auto height = size_t(changed.height);
    for (Layer layer : {Ground, Dead, Locks, Things}) {
        std::vector<Row> signs(height, Row(size_t(changed.width)));
        for (MapGridGameData now : changed.playerDataList) {
            std::string& sign = signs[height - 1 - size_t(now.y)][size_t(now.x)];
            if (now.x < map.width && now.y < map.height) {
                MapGridGameData before = map.playerDataList[size_t(now.x * map.height + now.y)];
                bool isSame = Value(now, layer) == Value(before, layer) && now.hasTerrain == before.hasTerrain;
                if (isSame) sign = pictures[layer].signs[size_t(map.height - 1 - now.y)][size_t(now.x)];
            }
            if (sign.empty()) sign = SignFor(layer, Value(now, layer), now.hasTerrain == 0);
        }
        Write(layer, std::move(signs));
    }
    map = changed;
}

std::string DrawnMap::SignFor(Layer layer, int32_t value, bool isSea)
{
    if (value == 0) return isSea ? "~" : layer == Ground ? bridge : ".";
    if (layer == Ground || layer == Dead) return std::to_string(value);
    for (const auto& [letter, number] : pictures[layer].own) {
        if (number == value) return letter;
    }
    int32_t chain = value / 100, level = value % 100;
    if (layer == Locks || level == 0) return NewKey(layer, value);
    for (const auto& [letter, number] : pictures[layer].own) {
        if (number == chain) return letter + std::to_string(level);
    }
    std::string letter = NewKey(layer, chain);
    if (letter == std::to_string(chain)) return std::to_string(value);  // no letter was left
    return letter + std::to_string(level);
}

// Returns an unused letter for the value and adds its key line to the text. If no letter is left, returns the number.
std::string DrawnMap::NewKey(Layer layer, int32_t value)
{
    Drawn& picture = pictures[layer];
    for (char letter : std::string_view("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz*!?%&@$")) {
        std::string sign(1, letter);
        if (picture.known.contains(sign)) continue;
        picture.own[sign] = value;
        for (size_t later = layer; later < layerCount; later++) pictures[later].known.emplace(sign, value);
        const size_t inserted = picture.name;  // the key takes the line of the picture's name
        lines.insert(lines.begin() + int64_t(inserted), "key " + sign + " " + std::to_string(value));
        for (Drawn& one : pictures) {
            if (one.name >= inserted) one.name++;
            for (size_t& row : one.rows) {
                if (row >= inserted) row++;
            }
        }
        return sign;
    }
    return std::to_string(value);
}

// Writes the rows of a picture. A row keeps its text unless one of its signs has changed or all columns become wider.
void DrawnMap::Write(Layer layer, std::vector<Row> signs)
{
    Drawn& picture = pictures[layer];
    if (signs == picture.signs) return;
    size_t indent = 2, oldWidth = 2;  // of a column, with the space after it
    if (!picture.rows.empty()) {
        const std::string& first = lines[picture.rows[0]];
        indent = first.find_first_not_of(' ');
        size_t second = first.find_first_not_of(' ', first.find(' ', indent));
        if (second != first.npos) oldWidth = second - indent;
    }
    size_t width = oldWidth;
    for (const Row& row : signs) {
        for (const std::string& sign : row) width = std::max(width, sign.size() + 1);
    }

    size_t begin = picture.rows.empty() ? picture.name + 1 : picture.rows[0];
    std::vector<std::string> written;
    for (size_t i = 0; i < signs.size(); i++) {
        bool isSame = width == oldWidth && i < picture.signs.size() && signs[i] == picture.signs[i];
        std::string line = isSame ? lines[picture.rows[i]] : std::string(indent, ' ');
        for (size_t x = 0; !isSame && x < signs[i].size(); x++) {
            line += signs[i][x];
            if (x + 1 < signs[i].size()) line.resize(indent + (x + 1) * width, ' ');
        }
        written.push_back(std::move(line));
    }
    for (size_t i = picture.rows.size(); i-- > 0;) lines.erase(lines.begin() + int64_t(picture.rows[i]));
    lines.insert(lines.begin() + int64_t(begin), written.begin(), written.end());
    auto shift = [&](size_t& line) { line = line + signs.size() - picture.rows.size(); };
    for (Drawn& later : pictures) {
        if (later.name <= picture.name) continue;
        shift(later.name);
        for (size_t& row : later.rows) shift(row);
    }
    picture.rows.clear();
    for (size_t i = 0; i < signs.size(); i++) picture.rows.push_back(begin + i);
    picture.signs = std::move(signs);
}

std::string DrawnMap::Text() const
{
    std::string text;
    for (size_t i = 0; i < lines.size(); i++) text += (i ? "\n" : "") + lines[i];
    return text;
}

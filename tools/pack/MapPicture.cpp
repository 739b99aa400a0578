#include "tools/pack/MapPicture.h"

#include <array>
#include <map>

#include "engine/assets/Json.h"
#include "engine/core/Text.h"
#include "game/storage/MapDataCache.h"
#include "tools/pack/Line.h"

namespace pack {
namespace {

constexpr std::array<std::string_view, 4> pictureNames = {"ground", "dead", "locks", "things"};
enum Layer { Ground, Dead, Locks, Things };

class Drawing {
public:
    void Read(const Line& line);
    MapDataCache ToMap() const;

private:
    int32_t ValueOf(const Line& line, const std::string& sign) const;

    std::map<std::string, int32_t> keys;
    std::array<std::vector<std::vector<int32_t>>, 4> pictures;  // rows from the top
    int current = -1;
};

void Drawing::Read(const Line& line)
{
    const std::string& first = line.words[0];
    auto name = std::find(pictureNames.begin(), pictureNames.end(), first);
    if (name != pictureNames.end()) {
        current = int(name - pictureNames.begin());
    } else if (first == "key") {
        if (line.words.size() != 3) line.Fail("a key has a letter and a number: key A 101");
        keys[line.words[1]] = int32_t(line.Number(line.words[2]));
    } else {
        if (current < 0) line.Fail("this stands in none of the pictures ground, dead, locks and things");
        auto& rows = pictures[size_t(current)];
        auto& row = rows.emplace_back();
        for (const std::string& sign : line.words) row.push_back(ValueOf(line, sign));
        if (row.size() != pictures[Ground][0].size()) line.Fail("this row is not as long as the first one");
    }
}

// "." and "~" are nothing, a digit is itself, a letter what its key says, and "f3" the third of a chain.
int32_t Drawing::ValueOf(const Line& line, const std::string& sign) const
{
    if (sign == "." || sign == "~" || sign == "..") return 0;
    if (auto number = engine::text::ToInt(sign)) return *number;
    auto key = keys.find(sign.substr(0, 1));
    auto level = sign.size() > 1 ? engine::text::ToInt(sign.substr(1)) : std::nullopt;
    if (key == keys.end() || (sign.size() > 1 && !level)) line.Fail("nobody knows the sign " + sign);
    return level ? key->second * 100 + *level : key->second;
}

MapDataCache Drawing::ToMap() const
{
    size_t height = pictures[Ground].size();
    for (size_t i = 0; i < pictures.size(); i++) {
        if (pictures[i].size() != height || height == 0) {
            throw Failure("the picture " + std::string(pictureNames[i]) + " has not as many rows as the ground");
        }
    }
    MapDataCache map{int32_t(pictures[Ground][0].size()), int32_t(height), {}, {}};
    for (int32_t x = 0; x < map.width; x++) {
        for (int32_t y = 0; y < map.height; y++) {
            auto at = [&](Layer layer) { return pictures[layer][size_t(map.height - 1 - y)][size_t(x)]; };
            MapGridGameData& cell = map.playerDataList.emplace_back(MapGridGameData{x, y});
            cell.hasTerrain = at(Ground) ? 1 : 0;
            cell.hasVegetation = at(Ground);
            cell.purificationLevel = at(Dead);
            cell.sealLockId = at(Locks);
            cell.entityId = at(Things);
        }
    }
    return map;
}

}  // namespace

std::string ReadMapPicture(const std::string& file, std::string_view text)
{
    Drawing drawing;
    for (const Line& line : Line::Read(file, text)) drawing.Read(line);
    try {
        return engine::ToJson(drawing.ToMap());
    } catch (const Failure& failure) {
        throw Failure(file + ": " + failure.what());
    }
}

}  // namespace pack

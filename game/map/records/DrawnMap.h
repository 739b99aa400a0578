#pragma once
#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "game/map/records/MapDataCache.h"

// A map as people draw it (assets/maps/Map_BaseCamp.txt says how): one text with four pictures of the same cells. It
// keeps the text, so that drawing a changed map touches the changed rows alone.
class DrawnMap {
public:
    // Throws std::runtime_error with file and line when it makes no sense.
    DrawnMap(std::string file, std::string_view text);
    // The text of a map on which nothing is yet.
    static std::string Blank(std::string_view about);

    const MapDataCache& Map() const { return map; }
    void Draw(const MapDataCache& changed);
    std::string Text() const;

private:
    enum Layer : size_t { Ground, Dead, Locks, Things, layerCount };
    using Keys = std::map<std::string, int32_t>;
    using Row = std::vector<std::string>;
    struct Drawn {
        size_t name = 0;           // the line that names the picture
        std::vector<size_t> rows;  // their lines, from the top
        std::vector<Row> signs;
        Keys own, known;  // its own keys, and those of earlier pictures, which hold too
    };

    void Read();
    void ReadMap();
    int32_t ValueOf(Layer layer, const std::string& sign, size_t line) const;
    std::string SignFor(Layer layer, int32_t value, bool isLand);
    std::string NewKey(Layer layer, int32_t value);
    void Write(Layer layer, std::vector<Row> signs);
    [[noreturn]] void Fail(size_t line, const std::string& complaint) const;

    std::string file;
    std::vector<std::string> lines;
    std::array<Drawn, layerCount> pictures;
    MapDataCache map;
};

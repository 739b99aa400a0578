#pragma once
#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "game/map/records/MapDataCache.h"

// A map in the text form in which people edit it, as assets/maps/Map_BaseCamp.txt explains: four pictures of the same
// cells, made of letters and numbers. Keeps the text, so that Draw changes only the rows that differ.
class DrawnMap {
public:
    // Throws std::runtime_error with file and line if the text is invalid.
    DrawnMap(std::string file, std::string_view text);
    // The text of an empty map. `about` becomes the remark in its first line.
    static std::string Blank(std::string_view about);

    const MapDataCache& Map() const { return map; }
    void Draw(const MapDataCache& changed);  // changes the text to show this map
    std::string Text() const;

private:
    enum Layer : size_t { Ground, Dead, Locks, Things, layerCount };
    using Keys = std::map<std::string, int32_t>;
    using Row = std::vector<std::string>;
    struct Drawn {
        size_t name = 0;           // the line that names the picture
        std::vector<size_t> rows;  // the lines of its rows, from the top
        std::vector<Row> signs;
        Keys own, known;  // the keys of this picture alone; these and the keys of earlier pictures
    };

    void Read();
    void ReadMap();
    int32_t ValueOf(Layer layer, const std::string& sign, size_t line) const;
    std::string SignFor(Layer layer, int32_t value, bool isSea);
    std::string NewKey(Layer layer, int32_t value);
    void Write(Layer layer, std::vector<Row> signs);
    [[noreturn]] void Fail(size_t line, const std::string& complaint) const;

    std::string file;
    std::vector<std::string> lines;
    std::array<Drawn, layerCount> pictures;
    MapDataCache map;
};

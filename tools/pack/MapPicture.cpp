#include "tools/pack/MapPicture.h"

#include "engine/assets/Json.h"
#include "game/map/records/DrawnMap.h"
#include "tools/pack/Line.h"

std::string pack::ReadMapPicture(const std::string& file, std::string_view text)
{
    try {
        MapDataCache map = DrawnMap(file, text).Map();
        if (map.playerDataList.empty()) throw Failure(file + ": there is no ground");
        return engine::ToJson(map);
    } catch (const std::runtime_error& error) {
        throw Failure(error.what());
    }
}

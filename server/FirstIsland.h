#pragma once
#include <string>

namespace GameProto {
class Camp_data;
}

// The island of a new player: the map with this name, with all its objects unused. Each map is read only once.
const GameProto::Camp_data& FirstIsland(const std::string& map);

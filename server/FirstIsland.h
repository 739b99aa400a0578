#pragma once
#include <string>

namespace GameProto {
class Camp_data;
}

// The island on which a player begins: that map, and all objects on it fresh. Each is read once.
const GameProto::Camp_data& FirstIsland(const std::string& map);

#pragma once

namespace GameProto {
class Camp_data;
}

// The island that every new player gets: the same map as the client's, and all objects on it fresh.
const GameProto::Camp_data& FirstIsland();

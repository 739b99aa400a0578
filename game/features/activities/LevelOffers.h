#pragma once
#include <cstdint>
#include <vector>

namespace GameProto {
class Activity_base_data;
}

// What is offered for gems when the player has reached a new level, for some hours. It is made and kept here: the
// server knows nothing of it. The lists of activities show it among their own.
class LevelOffers {
public:
    static void Init();  // at every login
    static void Save();

    static std::vector<GameProto::Activity_base_data> Records();  // those that are on; their id is the level
    static bool Remove(int32_t level);                            // false: there was none
};

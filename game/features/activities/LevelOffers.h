#pragma once
#include <cstdint>
#include <vector>

namespace GameProto {
class Activity_base_data;
}

// Offers for gems, which appear for a while when the player reaches a new level. Names call them personality
// activities. They are made and stored on this device, and the server does not know them. ActivityTaskUIModel lists
// them among the activities.
class LevelOffers {
public:
    static void Init();  // at every login
    static void SavePersonalityActivity();

    static std::vector<GameProto::Activity_base_data> Records();  // the offers that are on; their id is the level
    static bool Remove(int32_t level);                            // false when there was none
};

#pragma once
#include <cstdint>
#include <vector>

#include "game/core/CommonRewardData.h"

namespace GameProto {
class Boss_level_data;
}

// What an attack on the alliance's boss has come to. The server is told until it answers, and then the player gets what
// he has won: once for each attack, however it ended.
class LeagueWarReport {
public:
    // By the damage of the fight that is just over; hurtBefore is what the player had done to this boss until then.
    static void Settle(int32_t level, int32_t gems, uint64_t hurtBefore);
    static uint64_t HurtOf(const GameProto::Boss_level_data& boss);  // by the player, in all his fights
    static const std::vector<CommonRewardData>& RewardDataList();    // of the last attack
};

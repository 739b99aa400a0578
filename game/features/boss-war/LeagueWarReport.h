#pragma once
#include <cstdint>
#include <vector>

#include "game/core/CommonRewardData.h"

// What an attack on the alliance's boss has come to. The server is told until it answers, and then the player gets what
// he has won: once for each attack, however it ended.
class LeagueWarReport {
public:
    static void Settle(int32_t level, int32_t gems);               // by the damage of the fight that is just over
    static const std::vector<CommonRewardData>& RewardDataList();  // of the last attack
};

#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "game/purse/CommonRewardData.h"

namespace GameProto {
class Boss_level_data;
}

// An attack on the alliance's boss, from its price to its rewards.
struct BossAttack {
    int32_t level = 0, gems = 0;  // what it has cost
    int32_t gemsBefore = 0;       // that the player had
    int32_t attacksBefore = 0;    // that the server had counted on that day
    bool hasBegun = false;        // as the server has said, or one of these shows
    uint64_t hurtBefore = 0;      // what the player had done to this boss until then
    int64_t hurt = -1;            // until it is over
    std::vector<CommonRewardData> rewards;

    bool operator==(const BossAttack&) const = default;
};

// What an attack has come to. The server is told until it answers, and then the player gets what he has won: once for
// each attack, however it or the game ended.
class LeagueWarReport {
public:
    static void Begin(const BossAttack& attack);  // before the server is asked, and again once it has said yes
    static void Forget();                         // it has said no
    static std::optional<BossAttack> TakeUp();    // at each login: one that is not over is the caller's

    static void Settle(BossAttack attack);                           // the fight is over
    static uint64_t HurtOf(const GameProto::Boss_level_data& boss);  // by the player, in all his fights
    static const std::vector<CommonRewardData>& RewardDataList();    // of the last attack
};

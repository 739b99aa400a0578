#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "game/purse/CommonRewardData.h"

namespace GameProto {
class Boss_level_data;
}

// An attack on a boss of the alliance. It is stored on this device from the request until the fight begins, and from
// its end until the player has his rewards.
struct BossAttack {
    int32_t level = 0;          // of the boss
    int32_t gems = 0;           // the price
    int32_t gemsBefore = 0;     // the player's gems before he paid
    int32_t attacksBefore = 0;  // the number of his attacks in this round, without this one
    bool hasBegun = false;      // the server has agreed, as its reply, the gems or the number of attacks show
    uint64_t hurtBefore = 0;    // the damage of his earlier attacks on this boss
    int64_t hurt = -1;          // the damage of this attack; -1 before the fight
    std::vector<CommonRewardData> rewards;

    bool operator==(const BossAttack&) const = default;
};

// Reports the damage of each attack until the server answers, and then gives the player his rewards, even if the boss
// was dead by then. This happens once for each attack, even if the connection or the game ends in between.
class LeagueWarReport {
public:
    static void Note(const BossAttack& attack);  // stores an attack that is requested or has to wait
    static void Forget();                        // the fight begins, or the server has refused the attack
    // At each login: resumes all reports that the server has not answered. Returns the attack that was requested but
    // not begun, or nullopt.
    static std::optional<BossAttack> ResumeReports();

    static void Settle(BossAttack attack);                           // the fight is over: reports its damage
    static uint64_t HurtOf(const GameProto::Boss_level_data& boss);  // the player's damage to this boss so far
    static const std::vector<CommonRewardData>& RewardDataList();    // what the last attack has won
    static int32_t KindOf(int32_t level);  // the id by which the statistics know the boss of this level
};

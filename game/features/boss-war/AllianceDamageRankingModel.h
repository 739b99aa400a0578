#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

enum class AllianceDamageRankingType { Boss, Alliance };

// A member with the damage he has done to a boss, or an alliance with the damage its members have done this week.
struct AllianceDamageRankingItemData {
    int32_t index = 0;  // the place in the ranking, from 1
    std::string name;
    int32_t avatarAndFrame = 0;  // only of a member
    std::string avatarUrl;
    int32_t allncIcon = 0;  // only of an alliance
    int64_t hurtValue = 0;
    std::vector<CommonRewardData> rewardList;
};

// The rankings by damage: one of members for each boss, and one of all alliances. They end with the last place that has
// a reward. Each request replaces its ranking when the server replies.
class AllianceDamageRankingModel {
public:
    using Ranking = std::vector<AllianceDamageRankingItemData>;

    static void RequestPlayerDamageRankData(int32_t bossLevel);
    static void RequestAllianceDamageRankData();

    static const Ranking& PlayerDamageRank(int32_t bossLevel);
    static const Ranking& AlliaceDamageRankList();
    static int32_t AllianceRankEndTimer();  // id of the timer that runs until the week ends
    // Passes the boss's level, or -1 for the alliances.
    static inline engine::GameEvent<int32_t> Event_AllianceDamageRankRefresh;
};

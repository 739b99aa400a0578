#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

enum class AllianceDamageRankingType { Boss, Alliance };

// A member by what he did to a boss, or an alliance by what its members did this week.
struct AllianceDamageRankingItemData {
    int32_t index = 0;  // the place, from 1
    std::string name;
    int32_t avatarAndFrame = 0;  // of a member
    std::string avatarUrl;
    int32_t allncIcon = 0;  // of an alliance
    int64_t hurtValue = 0;
    std::vector<CommonRewardData> rewardList;
};

// Who did most, as far down as there are rewards. Each ranking stays until the server's next answer.
class AllianceDamageRankingModel {
public:
    using Ranking = std::vector<AllianceDamageRankingItemData>;

    static void RequestPlayerDamageRankData(int32_t bossLevel);
    static void RequestAllianceDamageRankData();

    static const Ranking& PlayerDamageRank(int32_t bossLevel);
    static const Ranking& AlliaceDamageRankList();
    static int32_t AllianceRankEndTimer();
    static engine::Event<int32_t>& Event_AllianceDamageRankRefresh();  // the boss's level, or -1 for the alliances
};

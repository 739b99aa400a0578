#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

// A week of the arena: raiders are ranked by their trophies, and whoever stands below may challenge those above him.
class PlunderArenaUIModel {
public:
    struct Reward {
        int32_t id = 0;  // of RankRewardData
        std::vector<CommonRewardData> items;
    };
    struct Leader {
        std::string name;
        int32_t score = 0;
    };

    static void InitDataFormServer();
    static bool IsLoaded();
    static bool IsOpen();
    static float WeekTime();  // seconds until it opens or closes
    static const std::vector<Reward>& Rewards();
    static const std::vector<Leader>& LastLeaders();
    static engine::Event<>& Event_PlunderStatusChange();

    static bool MayChallenge();      // anybody: by the player's VIP level or trophies
    static int32_t ChallengeCost();  // in gems
    static void PlunderBattleStart(int32_t player);
};

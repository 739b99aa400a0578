#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

struct LeaderboardData;

// The arena and its present week: players are ranked by their trophies and can challenge those above them to a duel.
class PlunderArenaUIModel {
public:
    struct Reward {
        int32_t id = 0;  // id of the row in RankRewardData
        std::vector<CommonRewardData> items;
    };
    struct Leader {
        std::string name;
        int32_t score = 0;
    };

    static void InitDataFormServer();
    static void RequestLeaderboard();  // repeats itself every minute; does nothing in a week without a contest
    static bool IsLoaded();            // false if the reply to the last request was lost
    static bool IsOpen();
    static float WeekTime();  // seconds until the week ends, or until the next one begins
    static const std::vector<Reward>& Rewards();
    static const std::vector<Leader>& LastLeaders();
    static inline engine::GameEvent<> Event_PlunderStatusChange;

    // Asks the server for the player's trophies, which also change when others raid him and when a week ends. Then
    // calls told(before, beforeWeekEnd) with the trophies that this device knew until then and those before the last
    // week ended. The latter are empty once ReportWeekShown has been called.
    using TrophiesTold = std::function<void(int32_t before, std::optional<int32_t> beforeWeekEnd)>;
    static void RequestTrophies(TrophiesTold told);
    static void ReportWeekShown();  // tells the server that the player has seen his grade change at the week's end

    static bool HasUnlockedDuels();  // true from a certain VIP level or a certain number of trophies on
    // Only players above this one can be challenged. A player without a place can challenge everybody.
    static bool CanBeChallenged(const LeaderboardData& other);
    static int32_t ChallengeCost();  // in gems
    static bool CanBeginDuel();      // false away from the island, in a fight, and while a raid is being sought
    static void PlunderBattleStart(int32_t player);
};

#pragma once
#include "engine/core/Event.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"

// A fight that is over: a raid, or a duel in the arena.
struct EndedFight {
    PlunderHistory entry;  // the entry for the history
    int32_t stars = 0;
    std::vector<int32_t> collectedIds{};  // the id of each collected item, as often as it was collected
    bool isDuel = false;
    bool isCutOff = false;  // the game ended during the fight or before its result was known, so no result is shown
    bool counts = false;    // the server has accepted the result
};

// Asks the server for the result of each fight until it replies, and applies the result exactly once, even if the game
// ends in between.
class RaidVerdict {
public:
    static void Ask(EndedFight fight);
    static int32_t SelfTrophyMount();  // by how much the last fight has changed the player's trophies

    static void SettleEndedFights();  // at each login: settles fights that were over before, and gives their haul
    // Lets the server settle the raid that was cut off as it stands. Drops one at which the player has only looked.
    static void SettleCutOffRaid();

    static inline engine::GameEvent<const EndedFight&> Event_PlunderResult;
};

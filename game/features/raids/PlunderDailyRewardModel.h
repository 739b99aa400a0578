#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

enum class PlunderRewardState;

// The rewards for the raids that the player has won today, one for each stage.
class PlunderDailyRewardModel {
public:
    static void RequestPlunderDailyRewardData();
    static int32_t WinCount();
    static PlunderRewardState StateOf(int32_t stage);
    static void Receive(int32_t stage);  // draws the reward at random and gives it once the server agrees
    static std::vector<CommonRewardData> GetPlunderStageReward(int32_t stage);  // each call draws anew
    // The table has a range for each count, of which only the first number is used.
    static int32_t First(const std::vector<int32_t>& range) { return range.empty() ? 0 : range[0]; }
    static inline engine::GameEvent<> Event_Changed;
};

#pragma once
#include <cstdint>
#include <functional>
#include <optional>

#include "game/purse/CommonRewardData.h"

struct ActivityTaskData;
namespace GameProto {
class Activity_roulette_data;
}

// Draws prizes from the wheel of the activity window. The server decides which one is won.
class LotteryActivityModel {
public:
    struct Win {
        int32_t place = 0;  // of the prize on the wheel, from 0
        CommonRewardData prize;
    };
    static bool IsEmpty(const GameProto::Activity_roulette_data& wheel);  // nothing is left to win
    // The price of the next draw, or of the last draw once the wheel is empty.
    static CommonRewardData Price(const GameProto::Activity_roulette_data& wheel);
    // Takes the price at once and asks the server for a prize. The player gets it with the answer, also when the caller
    // is gone by then. answered runs once: with what was won, or empty after a refusal or a lost answer. False when the
    // answer to an earlier draw is still due; then nothing is paid, and answered never runs.
    static bool Draw(const ActivityTaskData& activity, std::function<void(const std::optional<Win>&)> answered);
};

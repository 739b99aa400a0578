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
    // Takes the price at once and asks the server for a prize. The player gets the prize with the reply, even if the
    // caller no longer exists. `answered` runs once: with the prize, or with nullopt if the request was refused or the
    // reply lost. Returns false, without taking the price, while an earlier draw waits for its reply.
    static bool Draw(const ActivityTaskData& activity, std::function<void(const std::optional<Win>&)> answered);
};

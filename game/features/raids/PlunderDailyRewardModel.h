#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

enum class PlunderRewardState;

// What the raids that were won today give, step by step.
class PlunderDailyRewardModel {
public:
    static void RequestPlunderDailyRewardData();
    static int32_t WinCount();
    static PlunderRewardState StateOf(int32_t stage);
    static void Receive(int32_t stage);  // its things are drawn here, and given once the server agrees
    static std::vector<CommonRewardData> GetPlunderStageReward(int32_t stage);
    static engine::Event<>& Event_Changed();
};

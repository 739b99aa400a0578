#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/purse/CommonRewardData.h"

// One reward in the popup of GetObjectUICtrl: a map object or currency with its count, or a sprite with a text.
struct ShowObjectData {
    int32_t id = -1;  // -1: shows name and describe instead of id and count
    int32_t count = -1;
    std::string name;  // of a sprite
    std::string describe;
    int32_t rarityLevel = 0;

    static std::vector<ShowObjectData> ConverFromCommonRewardData(const std::vector<CommonRewardData>& rewards)
    {
        std::vector<ShowObjectData> shown;
        for (const CommonRewardData& reward : rewards) {
            shown.push_back({.id = reward.rewardID, .count = reward.rewardCount});
        }
        return shown;
    }
};

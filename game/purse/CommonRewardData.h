#pragma once
#include <cstddef>
#include <cstdint>

namespace GameProto {
class Common_item;
}

// One entry of what a player receives or pays: a currency or an object, and how many.
struct CommonRewardData {
    int32_t rewardID = 0;
    int32_t rewardCount = 0;

    CommonRewardData() = default;
    CommonRewardData(int32_t id, int32_t count) : rewardID(id), rewardCount(count) {}
    explicit CommonRewardData(const GameProto::Common_item& item);
    // How many map objects to create: rewardCount, but never so many that a wrong number takes all memory.
    size_t Pieces() const;
    bool operator==(const CommonRewardData&) const = default;
};

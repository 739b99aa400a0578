#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "game/purse/CommonRewardData.h"

namespace google::protobuf {
class Message;
}
namespace GameProto {
class Activity_base_data;
enum ACTIVITY_TYPE : int;
}  // namespace GameProto

// One of the things that an activity sells for a currency.
struct ActivityOffer {
    CommonRewardData price;
    int32_t originalPrice = 0;  // of before
    std::vector<CommonRewardData> goods;
    int64_t bought = 0, total = 0;  // how often this player has and may; a total of -1: without end

    int64_t Left() const { return total - bought; }
    bool IsSoldOut() const { return total != -1 && Left() <= 0; }
    bool IsLike(const ActivityOffer& other) const { return price == other.price && goods == other.goods; }
    bool IsAffordable() const;
    bool IsCheaper() const { return originalPrice > price.rewardCount; }  // than before
};

// What a kind of activity is. Whoever lists, shows or sells one looks here, so a new kind is a row in ActivityKind.cpp.
struct ActivityKind {
    using Record = GameProto::Activity_base_data;

    GameProto::ACTIVITY_TYPE type{};
    std::string_view picture = "icon_gift";  // in the lists
    bool isResident = false;                 // on the page of market and wheel, and filled anew by the server
    bool isForMoney = false;                 // one price for all of its rewards
    std::unique_ptr<google::protobuf::Message> (*payload)() = nullptr;     // what its records have beside the rest
    std::vector<ActivityOffer> (*offers)(const Record& record) = nullptr;  // for the player's own currencies
    int32_t buy = 0;                                                       // asks the server for one of them

    static const ActivityKind& Of(GameProto::ACTIVITY_TYPE type);
    static bool IsComplete(const Record& record);  // it has all that its kind needs
    static bool IsUsedUp(const Record& record);    // this player can get no more of it
};

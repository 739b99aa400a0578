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

// Goods that an activity sells for one of the player's currencies.
struct ActivityOffer {
    CommonRewardData price;
    int32_t originalPrice = 0;  // before the discount
    std::vector<CommonRewardData> goods;
    int64_t bought = 0, total = 0;  // how often the player has bought it, and how often he may (-1: no limit)

    int64_t Left() const { return total - bought; }
    bool IsSoldOut() const { return total != -1 && Left() <= 0; }
    bool IsLike(const ActivityOffer& other) const { return price == other.price && goods == other.goods; }
    bool IsAffordable() const;
    bool HadOtherPrice() const { return originalPrice != price.rewardCount; }
};

// What the game knows about each kind of activity. Lists, panels and purchases read it here. For the steps that add a
// kind, see "A kind of activity" in docs/recipes.md.
struct ActivityKind {
    using Record = GameProto::Activity_base_data;

    GameProto::ACTIVITY_TYPE type{};
    std::string_view picture = "icon_gift";  // sprite in the lists of activities
    bool isResident = false;                 // shown on the page of market and wheel; the server restocks it
    bool isForMoney = false;                 // sold for real money, all rewards together
    // Makes an empty message of the type that records of this kind carry in any_data. Null when they carry none.
    std::unique_ptr<google::protobuf::Message> (*payload)() = nullptr;
    std::string_view label = {};  // names the kind in the log, in front of the decoded any_data
    // Reads from a record what can be bought for the player's own currencies. Null when nothing can.
    std::vector<ActivityOffer> (*offers)(const Record& record) = nullptr;
    int32_t buy = 0;  // the command that asks the server for one of the offers

    static const ActivityKind& Of(GameProto::ACTIVITY_TYPE type);
    static bool IsComplete(const Record& record);  // the record has the data that its kind needs
    static bool IsUsedUp(const Record& record);    // the player has had all that the activity gives
};

#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "game/analytics/SelfEvent.h"

namespace GameProto {
enum Platform_type : int;
}

// Reports what players do, as events with a name and values, and keeps this device's account with the analytics
// service up to date.
class AnalyticsModel {
public:
    static constexpr const char* Event_Click_Advanced_Area_UnlockSlider = "点击高端地对号";
    static constexpr const char* Event_Click_Advanced_Area_Goto_Recharge = "点击高端地去充值";
    static constexpr const char* Event_Unlock_Advanced_Area = "解锁高端地";

    struct Account {
        std::string device;
        std::string name;
        int32_t type = 0;  // see ConverGameAccountTypeToAnalytics
        int32_t level = 0;
    };
    static const std::optional<Account>& MyAccount();  // empty until AnalyticsInit

    static void AnalyticsInit();
    static void RecordLoadCount(GameProto::Platform_type type);  // after each login
    static void RecordUserLevel(int32_t level);
    static int32_t ConverGameAccountTypeToAnalytics(GameProto::Platform_type type);

    // The event's name is also the key under which the info is sent.
    static void UserDefineEvent(SelfEvent event, std::string_view info = {});
    static void UserDefineEvent(SelfEvent event, int64_t number);
    static void UserErrorEvent(SelfEvent event, std::string_view info);
    // With an empty key the event is sent without a value.
    static void UserRightEvent(SelfEvent event, std::string_view key, std::string_view value);
    static void UserRightEvent(std::string_view event, std::string_view key, std::string_view value);
    static void DownLoadEvent(std::string_view name, std::string_view info);

    static void StatisticalGuidance(int32_t guideId);
    static void OutPutPayTreasureChest(int32_t type, int32_t id);  // ignores chests that are free
    static void BuyPayTreasureChest(int32_t type, int32_t id);
    static void PlunderMatchCupRecording(int32_t self, int32_t enemy);

    // A payment has begun, or has succeeded. The virtual money is what the player gets for it.
    static void OnChargeRequest(std::string_view orderId, std::string_view type, double realMoney, int32_t virtualMoney,
                                std::string_view paymentType);
    static void OnChargeSuccess(std::string_view orderId);
};

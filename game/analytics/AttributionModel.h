#pragma once
#include <cstdint>
#include <optional>

// The milestones that tell an advertiser which players stay and pay. The attribution service knows each one by a token
// from assets/config/attribution.json.
enum class AttributionEvent {
    Chapter1Finished,
    Chapter2Finished,
    Chapter3Finished,
    Chapter4Finished,
    Chapter5Finished,
    DailyChestFirstTapped,
    ChapterEnteredAgain,
    Area502Pressed,
    Area502PurchaseStarted,
    Area502Unlocked,
    Area503Pressed,
    Area503PurchaseStarted,
    Area503Unlocked,
    Area504Pressed,
    Area504PurchaseStarted,
    Area504Unlocked,
    FirstRaidStarted,
    FirstRaidWon,
    SecondRaidStarted,
    SecondRaidWon,
    Purchased,
    Registered,
    Level2Reached,
    Level30Reached = 50,
    LoginScreenShown,
    PassOrPackagePurchased,
};

// Reports the milestones of a player to the attribution service.
class AttributionModel {
public:
    static void SendAttributionEventNoRepeat(AttributionEvent event);  // only the first time on this device
    static void SendAttributionEventRepeat(AttributionEvent event);
    static void SendPurchase(AttributionEvent event, float yuan);
    static bool CheckEventRecorded(AttributionEvent event);

    static void AttributionPlayerLevelUpEventSend(int32_t level);
};

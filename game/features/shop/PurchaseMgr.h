#pragma once
#include <cstdint>
#include <string>

struct PurchaseData;
namespace RechargeProto {
enum Recharge_type : int;
}

// What the player is buying for money.
struct PurchaseItem {
    RechargeProto::Recharge_type purchaseType{};
    int32_t purchaseTypeValue = 0;  // a PurchaseData, a pass of the festival or an activity
    int32_t productIdentifier = 0;  // a ProductIdData
    int32_t ticketId = 0;           // of the server, once it has made one
    std::string detail;             // what the store calls it; an ordinary purchase has a name of its own
};

// Buys things for money. The game server makes a ticket, the device's store takes the payment for it, and the server
// delivers when it has seen the receipt. The store keeps each paid ticket until it is delivered, so that neither a lost
// connection nor the end of the program costs the player anything: the next restore takes the ticket up again.
class PurchaseMgr {
public:
    static void Init();

    static void StartPurchase(RechargeProto::Recharge_type purchaseType, int32_t purchaseTypeValue,
                              int32_t productIdentifier, const std::string& detail = {});
    static void StartPurchase(const PurchaseData& goods);
    static bool IsPurchasing();
    static bool IsPayBegin();  // the store has been asked and has not answered
    static bool IsRestoring();
    static bool CanStartPurchase();
    static const PurchaseItem& CurrentItem();

    // Tells the store who plays and what is sold. It answers with what was paid for and never delivered.
    static void EnterGame();
    // Before the store is asked which tickets it still has.
    static void BeginRestore(bool showRestoreUI);
    static void ManuallyRestore();  // the player misses something that they have paid for
};

#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Event.h"

struct PurchaseData;
namespace RechargeProto {
enum Recharge_type : int;
}

// A purchase for money.
struct PurchaseItem {
    RechargeProto::Recharge_type purchaseType{};
    int32_t purchaseTypeValue = 0;  // id of a PurchaseData, of a festival pass or of an activity
    int32_t productIdentifier = 0;  // id of a ProductIdData
    int32_t ticketId = 0;           // the server's ticket for this purchase; 0 until there is one
    std::string detail;  // what the store shows as description; ordinary purchases show the name of the product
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
    static bool CanStartPurchase();
    static const PurchaseItem& CurrentItem();
    // The server has seen a payment, and the player gets the goods. With purchaseType, purchaseTypeValue, and whether
    // the payment may be weeks old.
    static inline engine::GameEvent<RechargeProto::Recharge_type, int32_t, bool> Event_Paid;

    // Tells the store who plays and which products there are. The store answers with the tickets that were paid for and
    // never delivered.
    static void EnterGame();

    // ---- restoring; the code is in PurchaseRestore.cpp
    static bool IsRestoring();
    // Marks a restore as running. Call this before asking the store which undelivered tickets it has.
    static void BeginRestore(bool showRestoreUI);
    static void ManuallyRestore();  // for players who miss something that they have paid for
};

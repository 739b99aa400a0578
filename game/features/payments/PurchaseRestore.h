#pragma once
#include <map>
#include <set>

#include "game/features/payments/PurchaseMgr.h"

// The part of PurchaseMgr that restores purchases: it brings what was paid for and never delivered. The server is asked
// about each ticket that the store still has. Where the server has not seen the receipt, the store sends it again.
class PurchaseRestore {
public:
    struct Tickets {
        std::set<int32_t> pending;  // tickets that are paid or about to be, and not delivered yet
        std::set<int32_t> delivered;
        // Tickets that are paid, but whose receipt the server has not seen. A player who buys the same goods again gets
        // them instead of paying twice.
        std::map<int32_t, PurchaseItem> paid;
    };
    static Tickets& OfPlayer();

    static void Init();
    // Called when the store has sent a receipt, or failed to. The store does not say for which ticket. So while a
    // restore waits for receipts, each one counts for the restore, and the last one ends it. False when no restore
    // waits.
    static bool HandleReceipt(bool isGood, const std::string& info);
};

#pragma once
#include <map>
#include <set>

#include "game/features/shop/PurchaseMgr.h"

// The part of PurchaseMgr that restores purchases: it brings what was paid for and never delivered. The server is asked
// about each ticket that the store still has. Where the server has not seen the receipt, the store sends it again.
class PurchaseRestore {
public:
    struct Tickets {
        std::set<int32_t> pending;  // paid or about to be, and not delivered yet
        std::set<int32_t> delivered;
        // Tickets that are paid, but whose receipt the server has not seen. A player who buys the same product again
        // gets these goods instead of paying twice.
        std::map<int32_t, PurchaseItem> paid;
    };
    static Tickets& OfPlayer();

    static void Init();
    // The store has sent a receipt. It does not say which one, so the receipt counts for the restore as long as that
    // still waits for some, and the restore ends with the last of them. False when no restore waits for a receipt.
    static bool ReceiptSent(bool isGood, const std::string& info);
};

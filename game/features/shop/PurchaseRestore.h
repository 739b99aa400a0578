#pragma once
#include <map>
#include <set>

#include "game/features/shop/PurchaseMgr.h"

// The part of PurchaseMgr that brings what was paid for and never delivered. The server is asked about each ticket that
// the store still has; where it has not seen the receipt, the store sends it again.
class PurchaseRestore {
public:
    struct Tickets {
        std::set<int32_t> pending;  // paid or about to be, and not delivered yet
        std::set<int32_t> delivered;
        // Paid, but the server has not seen the receipt. Whoever buys the same again gets what is due instead.
        std::map<int32_t, PurchaseItem> paid;
    };
    static Tickets& OfPlayer();

    static void Init();
    // The store does not say which receipt it means. Those that a restore has sent again are all answered some time,
    // and the player waits for no longer than the last of them. False when none of them is due.
    static bool ReceiptSent(bool isGood, const std::string& info);
};

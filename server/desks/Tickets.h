#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class Players;

// Purchases for money. Each purchase has a ticket; when the store's receipt for it arrives, the goods are delivered
// once. The store signs the receipt with the ticket's secret, so a receipt is valid for one ticket and one product
// only.
namespace tickets {

// Takes the store's proof that a player has paid, and returns the answer to the store. Time in seconds.
std::string TakeReceipt(Players& players, int64_t now, std::string_view verification);

int32_t MonthRecharge(Players& players, uint32_t user, int64_t now);  // yuan that the player has paid in this month

}  // namespace tickets

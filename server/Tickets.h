#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class Players;

// Where players pay: there is a ticket for each purchase, and the store's receipt for it has the goods delivered once.
// The ticket's secret goes to the store, which signs with it; so a receipt is good for one ticket and one product.
namespace tickets {

// The store's proof that a player has paid, and what the store hears then. Time in seconds.
std::string TakeReceipt(Players& players, int64_t now, std::string_view verification);

int32_t MonthRecharge(Players& players, uint32_t user, int64_t now);  // yuan in this month

}  // namespace tickets

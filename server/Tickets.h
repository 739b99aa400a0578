#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class Players;
class Visit;

// Where players pay: there is a ticket for each purchase, and the store's receipt for it has the goods delivered once.
// The ticket's secret goes to the store, which signs with it; so a receipt is good for one ticket and one product.
namespace tickets {

// The store's proof that a player has paid, and what the store hears then. Time in seconds.
std::string TakeReceipt(Players& players, int64_t now, std::string_view verification);

void GameLoaded(Visit& visit);                                        // with all that was delivered before
int32_t MonthRecharge(Players& players, uint32_t user, int64_t now);  // yuan in this month

}  // namespace tickets

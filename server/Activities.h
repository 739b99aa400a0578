#pragma once
#include <cstdint>

class Visit;

namespace activities {

bool IsSold(Visit& visit, uint32_t activity, uint32_t product);  // to this player, for the price of that product
void Deliver(Visit& visit, uint32_t activity);                   // it has been paid for

}  // namespace activities

#pragma once
#include <cstdint>

class Visit;

namespace activities {

// Begins a purchase. False when this player cannot have it for the price of that product.
bool Sell(Visit& visit, uint32_t activity, uint32_t product);
void Deliver(Visit& visit, uint32_t activity);  // it has been paid for

// Reads what the calendar offers from then on for a year. Throws an engine::JsonError that says what is wrong.
void CheckCalendar(int64_t now);

}  // namespace activities

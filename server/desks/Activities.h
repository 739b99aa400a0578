#pragma once
#include <cstdint>

class Visit;

namespace activities {

// Begins the purchase of an activity's offer. False when it is not on sale to this player, or not for this product's
// price.
bool BeginPurchase(Visit& visit, uint32_t activity, uint32_t product);
void Deliver(Visit& visit, uint32_t activity);  // gives the player what has been paid for

// Checks all that the calendar offers in the year from `now` on. Throws an engine::JsonError that says what is wrong.
void CheckCalendar(int64_t now);

}  // namespace activities

#pragma once

class Visit;
struct PurchaseData;

// What other desks put into players' letter boxes.
namespace letters {

// Of a month card that has just been paid for: one for each of its days, which nobody sees before its day. The gems of
// the first day have come with the card.
void AddCardLetters(Visit& visit, const PurchaseData& card);

}  // namespace letters

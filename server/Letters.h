#pragma once

#include <cstdint>

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
namespace GameProto {
class Common_item;
}
class Visit;
struct PurchaseData;

// What other desks put into players' letter boxes.
namespace letters {

// With rewards. The title's number is that of its text, and the words of the letter are the next one.
void Send(Visit& visit, uint32_t user, uint64_t title,
          const google::protobuf::RepeatedPtrField<GameProto::Common_item>& rewards);

// Of a month card that has just been paid for: one for each of its days, which nobody sees before its day. The gems of
// the first day have come with the card.
void AddCardLetters(Visit& visit, const PurchaseData& card);

}  // namespace letters

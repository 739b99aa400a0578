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

// Letters that other desks send to players.
namespace letters {

constexpr uint64_t leftGifts = 28400113;  // the title for rewards that the player earned, but did not take in time

// Sends a letter with rewards. `title` is the id of the title's text; the letter's own text has the next id.
void Send(Visit& visit, uint32_t user, uint64_t title,
          const google::protobuf::RepeatedPtrField<GameProto::Common_item>& rewards);

// Writes the letters of a month card that has just been paid for: one with gems for each of its days, which the player
// sees from that day on. The first letter holds no gems, because they came with the card.
void AddCardLetters(Visit& visit, const PurchaseData& card);

}  // namespace letters

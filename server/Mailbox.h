#pragma once
#include <cstdint>

#include "game/net/MsgTool.h"

namespace google::protobuf {
class Message;
}
namespace GameProto {
class Login_data;
class Mail_cache;
}  // namespace GameProto
struct PurchaseData;

// The letters of one player, and what becomes of them and of the saved game when the player reads them, takes their
// rewards and throws them away.
class Mailbox {
public:
    static GameProto::Mail_cache New(int64_t now);  // with a letter of welcome; in seconds

    // Of a month card that has just been paid for: one for each of its days, which nobody sees before its day. The gems
    // of the first day have come with the card.
    static void AddCardLetters(GameProto::Mail_cache& letters, const PurchaseData& card, int64_t now);

    // Whether this kind of message is about letters.
    static bool Concerns(int32_t cmd);
    // Adds to the answer what it has to say besides success. False when the request cannot be read.
    static bool Answer(GameProto::Mail_cache& letters, GameProto::Login_data& game, const MsgData& request, int64_t now,
                       google::protobuf::Message& answer);
};

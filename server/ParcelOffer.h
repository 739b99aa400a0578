#pragma once
#include <cstdint>

namespace engine {
class Database;
}
namespace google::protobuf {
class Message;
}
namespace GameProto {
class Login_data;
}

// The parcel for gems that each player is offered once, for a day from the first login at which they are old enough.
class ParcelOffer {
public:
    ParcelOffer(engine::Database& database, int64_t now);  // seconds since 1970

    static bool Concerns(int32_t cmd);
    // Whether the game has changed.
    bool Answer(uint32_t user, GameProto::Login_data& game, google::protobuf::Message& answer);

private:
    int64_t SecondsLeft(uint32_t user);  // 0 once it has been bought

    engine::Database& database;
    int64_t now;
};

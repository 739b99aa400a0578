#pragma once
#include <cstdint>
#include <string>

namespace GameProto {
class Essential_data;
class Player_data;
}  // namespace GameProto

// What this device knows about another player, such as a member of the alliance.
struct PlayerBaseData {
    // When either record is null, only the id is known, and the player counts as last seen a week ago.
    PlayerBaseData(int32_t userID, const GameProto::Player_data* playerData,
                   const GameProto::Essential_data* essentialData);

    int32_t userID;
    std::string userName;
    int32_t avatarIcon = 0;  // as in PlayerData::AvatarAndAvatarBox
    std::string avatarUrl;
    int32_t vipLevel = 0;
    int32_t trophyCount = 0;
    int32_t level = 0;
    int64_t offlineTime = 0;  // when the player was last seen, in seconds of the server's clock; 0 while he is online
};

#pragma once
#include <cstdint>
#include <string>

namespace GameProto {
class Essential_data;
class Player_data;
}  // namespace GameProto

// What is known of another player, such as a member of the alliance.
struct PlayerBaseData {
    // Without records the player counts as gone for a week.
    PlayerBaseData(int32_t userID, const GameProto::Player_data* playerData,
                   const GameProto::Essential_data* essentialData);

    int32_t userID;
    std::string userName;
    int32_t avatarIcon = 0;  // as in PlayerData::AvatarAndAvatarBox
    std::string avatarUrl;
    int32_t vipLevel = 0;
    int32_t trophyCount = 0;
    int32_t level = 0;
    int32_t offlineTime = 0;  // seconds of the server's clock
};

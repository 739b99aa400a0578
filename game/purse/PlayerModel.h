#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Event.h"

namespace GameProto {
class AP_data;
class Essential_data;
class Player_data;
}  // namespace GameProto

// What a change applies to. 1 to 4 are the server's materials of the same numbers.
enum class PlayerDataType {
    CurrentGold = 1,
    CurrentStone,
    CurrentGem,
    CurrentExp,
    TrophyMount,
    VIPScore,
    GoldCeiling,
    StoneCeiling,
    CurrentPhysicalStrength,
    PhysicalStrengthCeiling,
    TaskStar,
};

// The rules by which the player's currencies and counters change, and how the server hears of it.
class PlayerModel {
public:
    static void LoadGameDataFromServer(int32_t goldCeiling, int32_t stoneCeiling,
                                       const GameProto::Player_data& playerData,
                                       const GameProto::Essential_data& essentialData, const GameProto::AP_data& apData,
                                       uint32_t taskStar);
    static void LoadGameDataFromCache();  // as the last full save left the player
    static void SaveUserData();

    // Within the limits; what they refuse is an error in the log.
    static void ChangePlayerData(PlayerDataType type, int32_t count);
    // Every change that was asked for, with its amount, before any rule is looked at.
    static engine::Event<PlayerDataType, int32_t>& Event_CurrencyChange();

    // For changes that are decided here: dataType is the server's MATERIAL_TYPE, actType its AFFECT_MATERIAL_TYPE.
    static void ChangePlayerDataSendServer(int32_t dataType, int32_t actType, int32_t count);
    static void Request_UpdatePlayerData(int32_t dataType, int32_t actType, int32_t count);  // the report alone

    static void UpdateTrophyMount(int32_t trophy);
    static void ModifyName(const std::string& name, int32_t changeCount);      // 1 when the player pays for it, else 0
    static bool ChangeAvatarOrAvatarFrame(int32_t avatarID, int32_t frameID);  // false when nothing is new
    static void ModifyAvatarUrl(const std::string& url);

    static int32_t NeededExp();  // from this level to the next; 0 at the highest one

    static int32_t MonsterLimit();      // how many may be awake on the island
    static int32_t PhysicalDiamond();   // gems for one action point
    static int32_t ModifyNameExpand();  // gems for a new name
    static int32_t TotalTaskStar();
};

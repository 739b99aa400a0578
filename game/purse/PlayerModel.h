#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Event.h"

namespace GameProto {
class AP_data;
class Essential_data;
class Player_data;
}  // namespace GameProto

// What ChangePlayerData changes. The values 1 to 6 are the same in DirectModificationDataID and in the server's
// MATERIAL_TYPE.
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

// Changes the player's currencies and counters by their rules, and reports changes to the server.
class PlayerModel {
public:
    static void LoadGameDataFromServer(int32_t goldCeiling, int32_t stoneCeiling,
                                       const GameProto::Player_data& playerData,
                                       const GameProto::Essential_data& essentialData, const GameProto::AP_data& apData,
                                       uint32_t taskStar);
    static void LoadGameDataFromCache();  // what SaveUserData has saved on this device
    static void SaveUserData();

    // Adds count, which may be negative, by the rules of that type. A sum outside its limits is logged as an error.
    static void ChangePlayerData(PlayerDataType type, int32_t count);
    // Raised by each ChangePlayerData with its arguments, before the limits are applied, and by
    // Currency::GiveBeyondCeiling.
    static inline engine::GameEvent<PlayerDataType, int32_t> Event_CurrencyChange;

    // Changes gold, stone, gems or experience, and reports the change to the server. Only the island gives experience:
    // in a chapter it becomes points of the chapter, which are not reported. dataType is a MATERIAL_TYPE, actType an
    // AFFECT_MATERIAL_TYPE.
    static void ChangePlayerDataSendServer(int32_t dataType, int32_t actType, int32_t count);
    static void Request_UpdatePlayerData(int32_t dataType, int32_t actType, int32_t count);  // only reports

    static void UpdateTrophyMount(int32_t trophy);
    // changeCount: 1 for a change of name, which costs NewNamePrice; 0 for the name given at sign-in, which is free.
    static void ModifyName(const std::string& name, int32_t changeCount);
    static int32_t NewNamePrice();  // in gems; 0 for the player's first change of name
    static bool ChangeAvatarOrAvatarFrame(int32_t avatarID, int32_t frameID);  // false when both stay the same
    static void ModifyAvatarUrl(const std::string& url);

    static int32_t NeededExp();  // experience from this level to the next; 0 at the highest level

    static int32_t MonsterLimit();      // how many dragons may be awake on the island
    static int32_t PhysicalDiamond();   // price of one action point in gems
    static int32_t ModifyNameExpand();  // price in gems of each change of name after the first
    static int32_t TotalTaskStar();     // how many task stars there are in all
};

#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Event.h"

namespace GameProto {
class AP_data;
class Essential_data;
class Player_data;
}  // namespace GameProto
namespace engine {
class SqlTable;
}

// The player's data: name, currencies and their limits, stamina (AP), level, VIP level, trophies. A setter also updates
// what follows from the new value (level, VIP benefits, the recovery of stamina) and raises its event, but checks no
// limit. Features change currencies and counters through PlayerModel, which knows the limits.
class PlayerData {
public:
    static int32_t UserID();  // of the player who was logged in last; 0 before the first login and after signing out
    static void SetUserID(int32_t id);

    static const std::string& UserName();
    static const std::string& AvatarUrl();
    static int32_t AvatarAndAvatarBox();  // AvatarID in the upper 16 bits, AvatarBoxID in the lower ones
    static int32_t AvatarID();
    static int32_t AvatarBoxID();  // the picture's frame
    static int32_t CurrentGold();
    static int32_t GoldCeiling();
    static int32_t CurrentStone();
    static int32_t StoneCeiling();
    static int32_t CurrentGem();
    static int32_t CurrentAP();  // stamina; may exceed its limit after a purchase
    static int32_t APCeiling();
    static int32_t ApRecoverTime();       // seconds until one point of stamina has recovered
    static int64_t ApRecoverTimestamp();  // when the next point is due, in seconds of the server's clock; 0 for none
    static int32_t ApTimer();
    static int32_t Level();
    static int32_t CurrentExp();  // experience gained since the last level-up
    static int32_t VipLevel();
    static int32_t VipScore();  // points gained since the last VIP level-up
    static int32_t LeagueId();
    static int32_t ChangeNameCount();
    static int32_t OfflineTime();
    static int32_t TrophyCount();
    static int32_t TaskStar();

    static void SetUserName(std::string name);
    static void SetAvatarUrl(std::string address);
    static void SetAvatarAndAvatarBox(int32_t packed);
    static void SetCurrentGold(int32_t value);
    static void SetGoldCeiling(int32_t value);
    static void SetCurrentStone(int32_t value);
    static void SetStoneCeiling(int32_t value);
    static void SetCurrentGem(int32_t value);
    static void SetCurrentAP(int32_t value);   // starts or stops the recovery of stamina
    static void SetCurrentExp(int32_t value);  // may raise the level, several times if need be
    static void SetVipScore(int32_t value);    // only grows, and may raise the VIP level
    static void SetLeagueId(int32_t value);
    static void SetChangeNameCount(int32_t value);
    static void SetOfflineTime(int32_t value);
    static void SetTrophyCount(int32_t value);
    static void SetTaskStar(int32_t value);  // only grows

    // Raised with the new value.
    static inline engine::GameEvent<const std::string&> Event_UserNameChange;
    static inline engine::GameEvent<const std::string&> Event_AvatarUrlChanged;
    static inline engine::GameEvent<int32_t> Event_GoldCeilingChanged;
    static inline engine::GameEvent<int32_t> Event_StoneCeilingChanged;
    static inline engine::GameEvent<int32_t> Event_ActionPowerChanged;
    static inline engine::GameEvent<int32_t> Event_LevelChanged;
    static inline engine::GameEvent<int32_t> Event_ExpChanged;  // after Event_LevelChanged, when the level rises too
    static inline engine::GameEvent<int32_t> Event_VIPLevelChange;
    static inline engine::GameEvent<int32_t> Event_VIPScoreChange;
    static inline engine::GameEvent<int32_t> Event_LeagueIDChenged;
    // Raised with the difference between the new value and the old one.
    static inline engine::GameEvent<int32_t> Event_GoldChange;
    static inline engine::GameEvent<int32_t> Event_StoneChange;
    static inline engine::GameEvent<int32_t> Event_DiamondChange;
    static inline engine::GameEvent<int32_t> Event_TaskStarCountChanged;
    static inline engine::GameEvent<> Event_TrophyCountChanged;
    static inline engine::GameEvent<> Event_AvatarDataChanged;

    // Set all values at a login, without raising events: from the server's answer, or from what this device has saved.
    static void InitializeServerData(int32_t goldCeiling, int32_t stoneCeiling,
                                     const GameProto::Player_data& playerData,
                                     const GameProto::Essential_data& essentialData, const GameProto::AP_data& apData,
                                     int32_t taskStar);
    static void InitializeCacheData(const engine::SqlTable& table);  // an empty table leaves the values as they are
};

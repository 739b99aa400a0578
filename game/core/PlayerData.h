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

// What the player is and owns: name, currencies with their limits, action points, level, VIP level, trophies. Setters
// keep together what belongs together (levels, VIP privileges, the recovery of action points) and tell whoever watches;
// they know no limits. Those are PlayerModel's, through which currencies and counters change.
class PlayerData {
public:
    static int32_t UserID();  // 0 while nobody is logged in
    static void SetUserID(int32_t id);

    static const std::string& UserName();
    static const std::string& AvatarUrl();
    static int32_t AvatarAndAvatarBox();  // the picture in the upper 16 bits, its frame in the lower ones
    static int32_t AvatarID();
    static int32_t AvatarBoxID();
    static int32_t CurrentGold();
    static int32_t GoldCeiling();
    static int32_t CurrentStone();
    static int32_t StoneCeiling();
    static int32_t CurrentGem();
    static int32_t CurrentAP();  // may exceed its limit after a purchase
    static int32_t APCeiling();
    static int32_t ApRecoverTime();       // seconds for one point
    static int32_t ApRecoverTimestamp();  // when the next one comes, in seconds of the server's clock; 0 without any
    static int32_t ApTimer();
    static int32_t Level();
    static int32_t CurrentExp();  // since the last level
    static int32_t VipLevel();
    static int32_t VipScore();  // since the last VIP level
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
    static void SetCurrentAP(int32_t value);   // starts or ends the recovery
    static void SetCurrentExp(int32_t value);  // may raise the level, several times if need be
    static void SetVipScore(int32_t value);    // only grows, and may raise the VIP level
    static void SetLeagueId(int32_t value);
    static void SetChangeNameCount(int32_t value);
    static void SetOfflineTime(int32_t value);
    static void SetTrophyCount(int32_t value);
    static void SetTaskStar(int32_t value);  // only grows

    // The new value.
    static engine::Event<const std::string&>& Event_UserNameChange();
    static engine::Event<const std::string&>& Event_AvatarUrlChanged();
    static engine::Event<int32_t>& Event_GoldCeilingChanged();
    static engine::Event<int32_t>& Event_StoneCeilingChanged();
    static engine::Event<int32_t>& Event_ActionPowerChanged();
    static engine::Event<int32_t>& Event_LevelChanged();
    static engine::Event<int32_t>& Event_ExpChanged();  // after the level, when it rises too
    static engine::Event<int32_t>& Event_VIPLevelChange();
    static engine::Event<int32_t>& Event_VIPScoreChange();
    static engine::Event<int32_t>& Event_LeagueIDChenged();
    // By how much it has changed.
    static engine::Event<int32_t>& Event_GoldChange();
    static engine::Event<int32_t>& Event_StoneChange();
    static engine::Event<int32_t>& Event_DiamondChange();
    static engine::Event<int32_t>& Event_TaskStarCountChanged();
    static engine::Event<>& Event_TrophyCountChanged();
    static engine::Event<>& Event_AvatarDataChanged();

    // At a login. Nobody is told.
    static void InitializeServerData(int32_t goldCeiling, int32_t stoneCeiling,
                                     const GameProto::Player_data& playerData,
                                     const GameProto::Essential_data& essentialData, const GameProto::AP_data& apData,
                                     int32_t taskStar);
    static void InitializeCacheData(const engine::SqlTable& table);  // a player never saved stays as he is
};

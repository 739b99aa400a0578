#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace GameProto {
class Plunder_data;
class Plunder_history_list;
}  // namespace GameProto

// A dragon of somebody else's, as lists of raids remember it.
struct RaidDragon {
    int32_t onlyId = 0, typeId = 0;
    std::string name;
};

// A raid that is over: whom the player met, and how it went.
struct PlunderHistory {
    int32_t enemy_id = 0, level = 0;
    int32_t trophy = 0;  // the other's
    std::string name, url_icon;
    int32_t icon = 0, vip_level = 0, alliance_id = 0;
    bool AI_flag = false;
    std::vector<RaidDragon> dragons;  // the other's, who defended their island or attacked the player's
    bool win_flag = false;            // the player won it, or has beaten that player since
    int32_t trophy_change = 0;
    int64_t start_time = 0;  // seconds of the server's clock
    bool show_flag = false;  // the player has been told of it
};

enum class BattleCombatRecordEnum { Attack, Defence };

// The last ten raids of the player, and the last ten on him, the latest first. One that was cut off waits beside them
// until it is settled.
class PlunderBattleCombatRecordModel {
public:
    static void LoadDataFromServer(const GameProto::Plunder_history_list& data);
    static void LoadPlunderBattleCombatFromLocalCache();
    static void LoadPlunderBattleCombatDefenceData(const GameProto::Plunder_data& data);
    static void SavePlunderHistoryArmyData();

    static const std::vector<PlunderHistory>& PlunderHistoryAttackList();
    static const std::vector<PlunderHistory>& PlunderHistoryDefenceList();
    static const std::vector<PlunderHistory>& PlunderHistoryAbnormalDataAttackList();
    static const std::vector<PlunderHistory>& ListOf(BattleCombatRecordEnum type);

    static void UpdateAttackList(PlunderHistory raid);
    static void UpdateAbnormalExitAttackList(PlunderHistory raid);
    static void AddAbnormalDataToAttackList(bool won, int32_t trophyChange);  // it is settled now
    static void ForgetAbnormalData();
};

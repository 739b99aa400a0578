#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/assets/Record.h"

namespace GameProto {
class Plunder_data;
class Plunder_history_list;
}  // namespace GameProto

// A dragon of the other player in an entry of the history.
struct RaidDragon {
    int32_t onlyId = 0, typeId = 0;
    std::string name;
};
RECORD(RaidDragon, onlyId, typeId, name)

// An entry in the history of raids: the other player, and how the raid ended.
struct PlunderHistory {
    int32_t enemy_id = 0, level = 0;
    int32_t trophy = 0;  // the other player's
    std::string name, url_icon;
    int32_t icon = 0, vip_level = 0, alliance_id = 0;
    bool AI_flag = false;
    std::vector<RaidDragon> dragons;  // of the other player: those who defended his island, or attacked with him
    bool win_flag = false;            // the player has won, or has beaten this opponent since
    int32_t trophy_change = 0;
    int64_t start_time = 0;  // seconds of the server's clock
    bool show_flag = false;  // the player has been told of this raid
};
RECORD(PlunderHistory, enemy_id, level, trophy, name, url_icon, icon, vip_level, alliance_id, AI_flag, dragons,
       win_flag, trophy_change, start_time)

enum class BattleCombatRecordEnum { Attack, Defence };

// The history: the last ten raids of the player, and the last ten on his island, with the latest first.
class PlunderBattleCombatRecordModel {
public:
    static void LoadDataFromServer(const GameProto::Plunder_history_list* data);  // null if the server has none
    static void LoadPlunderBattleCombatFromLocalCache();
    static void LoadPlunderBattleCombatDefenceData(const GameProto::Plunder_data& data);
    static void SavePlunderHistoryArmyData();

    static const std::vector<PlunderHistory>& PlunderHistoryAttackList();
    static const std::vector<PlunderHistory>& PlunderHistoryDefenceList();
    static const std::vector<PlunderHistory>& ListOf(BattleCombatRecordEnum type);

    // Adds a raid that is over. One that was cut off keeps the time of its fight.
    static void UpdateAttackList(PlunderHistory raid, bool isCutOff);

    // The raid under way is stored in the same table, with a negative id that keeps it out of the history.
    static std::optional<PlunderHistory> LoadRaidUnderWay(int32_t id);
    static void SaveRaidUnderWay(int32_t id, const std::optional<PlunderHistory>& raid);
};

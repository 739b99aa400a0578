#include "game/features/raids/PlunderBattleCombatRecordModel.h"

#include <game_data.pb.h>

#include "engine/core/Game.h"
#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/storage/LocalCache.h"

using namespace GameProto;

namespace {

constexpr size_t longest = 10;

struct State {
    std::vector<PlunderHistory> attacks, defences;
};
engine::PerGame<State, engine::Ends::WithPlayer> S;

PlunderHistory Read(const Plunder_history& sent, const google::protobuf::RepeatedPtrField<Monster_data>& army)
{
    const Player_data& player = sent.player_data();
    PlunderHistory raid{.enemy_id = int32_t(sent.enemy_id()),
                        .level = int32_t(sent.level()),
                        .trophy = int32_t(sent.trophy()),
                        .name = player.name(),
                        .url_icon = player.url_icon(),
                        .icon = int32_t(player.icon()),
                        .vip_level = int32_t(player.vip_level()),
                        .alliance_id = int32_t(player.alliance_id()),
                        .AI_flag = sent.ai_flag(),
                        .win_flag = sent.win_flag(),
                        .trophy_change = sent.trophy_change(),
                        .start_time = int64_t(sent.start_time()),
                        .show_flag = sent.show_flag()};
    for (const Monster_data& dragon : army) {
        const Monster_identity_data& identity = dragon.identity();
        raid.dragons.push_back({int32_t(identity.only_id()), int32_t(identity.monster_id()), dragon.name()});
    }
    return raid;
}

// The server lists the oldest raid first, this class the latest.
std::vector<PlunderHistory> ReadAll(const Plunder_history_list& sent, BattleCombatRecordEnum type)
{
    const bool isAttack = type == BattleCombatRecordEnum::Attack;
    std::vector<PlunderHistory> all;
    const auto& raids = sent.history_info();
    for (int i = raids.size() - 1; i >= 0 && all.size() < longest; i--) {
        const Plunder_army_data& armies = raids[i].army_data();
        all.push_back(Read(raids[i], isAttack ? armies.defense_army() : armies.attack_army()));
    }
    return all;
}

PlunderHistory ReadRow(const engine::SqlTable::Row& row)
{
    return {.enemy_id = row["enemy_id"].Int(),
            .level = row["level"].Int(),
            .trophy = row["trophy"].Int(),
            .name = row["name"].Text(),
            .url_icon = row["url_icon"].Text(),
            .icon = row["icon"].Int(),
            .vip_level = row["vip_level"].Int(),
            .alliance_id = row["alliance_id"].Int(),
            .AI_flag = row["AI_flag"].Int() == 1,
            .dragons = engine::FromJson<std::vector<RaidDragon>>(row["army_data"].Text()),
            .win_flag = row["win_flag"].Int() == 1,
            .trophy_change = row["trophy_change"].Int(),
            .start_time = row["start_time"].Int64()};
}

void WriteRow(int32_t id, const PlunderHistory& raid)
{
    LocalCache::Store().Run("REPLACE INTO plunder_history_army_data VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                            id, raid.enemy_id, raid.trophy, raid.win_flag, raid.trophy_change, raid.start_time,
                            raid.url_icon, raid.icon, raid.name, raid.vip_level, raid.alliance_id, raid.AI_flag,
                            raid.level, engine::ToJson(raid.dragons));
}

// After a victory over a player, no entry about him offers another fight.
void CheckBattleCombatRecord(int32_t userId)
{
    for (auto* list : {&S().attacks, &S().defences}) {
        for (PlunderHistory& raid : *list) {
            if (raid.enemy_id == userId) raid.win_flag = true;
        }
    }
}

}  // namespace

void PlunderBattleCombatRecordModel::LoadDataFromServer(const Plunder_history_list* data)
{
    S().attacks.clear();
    if (!data) {
        Debug::Log("PlunderBattleCombatRecordModel -> 服务端没有掠夺战斗记录");
        return Debug::Log("这个服务器并没有这部分的数据  和服务器沟通下之间代码的合并");
    }
    Debug::Log("PlunderBattleCombatRecordModel -> 加载服务端的掠夺战斗记录");
    S().attacks = ReadAll(*data, BattleCombatRecordEnum::Attack);
}

void PlunderBattleCombatRecordModel::LoadPlunderBattleCombatFromLocalCache()
{
    Debug::Log("Plunder", "读取更新自身缓存攻击列表");
    S().attacks.clear();
    for (const auto& row : LocalCache::LoadTable("plunder_history_army_data")) {
        if (row["id"].Int() >= 0) S().attacks.push_back(ReadRow(row));
    }
}

void PlunderBattleCombatRecordModel::LoadPlunderBattleCombatDefenceData(const Plunder_data& data)
{
    Debug::Log("Plunder", "更新被攻击列表");
    S().defences = ReadAll(data.history_list(), BattleCombatRecordEnum::Defence);
}

void PlunderBattleCombatRecordModel::SavePlunderHistoryArmyData()
{
    LocalCache::Store().Execute("DELETE FROM plunder_history_army_data WHERE id >= 0");
    for (size_t i = 0; i < S().attacks.size(); i++) WriteRow(int32_t(i), S().attacks[i]);
}

const std::vector<PlunderHistory>& PlunderBattleCombatRecordModel::PlunderHistoryAttackList() { return S().attacks; }
const std::vector<PlunderHistory>& PlunderBattleCombatRecordModel::PlunderHistoryDefenceList() { return S().defences; }

const std::vector<PlunderHistory>& PlunderBattleCombatRecordModel::ListOf(BattleCombatRecordEnum type)
{
    return type == BattleCombatRecordEnum::Attack ? S().attacks : S().defences;
}

void PlunderBattleCombatRecordModel::UpdateAttackList(PlunderHistory raid, bool isCutOff)
{
    auto& attacks = S().attacks;
    if (!isCutOff) raid.start_time = TimerMgr::GetSeconds();
    int32_t beaten = raid.win_flag ? raid.enemy_id : 0;
    attacks.insert(attacks.begin(), std::move(raid));
    if (attacks.size() > longest) attacks.pop_back();
    if (beaten) CheckBattleCombatRecord(beaten);
}

std::optional<PlunderHistory> PlunderBattleCombatRecordModel::LoadRaidUnderWay(int32_t id)
{
    for (const auto& row : LocalCache::LoadTable("plunder_history_army_data")) {
        if (row["id"].Int() == id) return ReadRow(row);
    }
    return {};
}

void PlunderBattleCombatRecordModel::SaveRaidUnderWay(int32_t id, const std::optional<PlunderHistory>& raid)
{
    if (raid) return WriteRow(id, *raid);
    LocalCache::Store().Run("DELETE FROM plunder_history_army_data WHERE id = ?", id);
}

#include "game/storage/LocalCacheTables.h"

#include <algorithm>

#include "engine/assets/Database.h"
#include "engine/core/Format.h"

using engine::Format;

constexpr LocalTable tables[] = {
    {"user_data",
     "name TEXT, avatarAndAvatarBox INTEGER, avatar_url TEXT, exp INTEGER, level INTEGER, vip_exp INTEGER,"
     " vip_level INTEGER, changNameCount INTEGER, league_ID INTEGER, currentAP INTEGER, currentGold INTEGER,"
     " goldLimit INTEGER, currentStone INTEGER, stoneLimit INTEGER, gem INTEGER, taskStar INTEGER,"
     " timeStamp INTEGER"},
    {"month_card_data", "card_id INTEGER, card_time INTEGER"},
    {"monster",
     "only_id INTEGER, type_id INTEGER, x INTEGER, y INTEGER, name TEXT, state INTEGER, wake_up_time INTEGER,"
     " ap INTEGER, PRIMARY KEY (only_id)"},
    {"base_camp_grid",
     "x INTEGER, y INTEGER, state INTEGER, dead_level INTEGER, cure_count INTEGER, PRIMARY KEY (x, y)"},
    {"base_camp_object",
     "only_id INTEGER, id INTEGER, x INTEGER, y INTEGER, dead_time INTEGER, left_collect_count INTEGER,"
     " current_max_collect_mount INTEGER, collect_recharge_time INTEGER, left_spawn_count INTEGER,"
     " spawn_max_mount INTEGER, spawn_recharge_time INTEGER, left_tap_count INTEGER, tap_max_mount INTEGER,"
     " tap_recharge_time INTEGER, remain_amount INTEGER, hp INTEGER, PRIMARY KEY (only_id)"},
    {"base_camp_floating",
     "only_id INTEGER, id INTEGER, x REAL, y REAL, included_objects TEXT, dead_time INTEGER,"
     " PRIMARY KEY (only_id)"},
    {"common_shop_data",
     "user_id INTEGER, id INTEGER, buy_count INTEGER, shop_item_state INTEGER, shop_type INTEGER,"
     " PRIMARY KEY (id, user_id)"},
    {"building_shop_data",
     "user_id INTEGER, id INTEGER, buy_count INTEGER, shop_item_state INTEGER, shop_type INTEGER,"
     " PRIMARY KEY (id, user_id)"},
    {"limit_shop_data",
     "`index` INTEGER, user_id INTEGER, id INTEGER, building_id INTEGER, count INTEGER, datetime TEXT,"
     " state INTEGER, totalCount INTEGER, PRIMARY KEY (`index`, user_id)"},
    {"map_unlock_data", "id INTEGER, state INTEGER, PRIMARY KEY (id)"},
    {"daily_transaction_data",
     "`index` INTEGER, id INTEGER, need_product_id INTEGER, need_count INTEGER, reward_id INTEGER,"
     " reward_count INTEGER, extra_reward_id INTEGER, extra_reward_count INTEGER, create_task_time TEXT,"
     " state INTEGER, total_help_count INTEGER, PRIMARY KEY (`index`)"},
    {"wind_output_data",
     "`index` INTEGER, item_id INTEGER, speed TEXT, item_output_interval INTEGER, output_count INTEGER,"
     " wind_interval INTEGER, PRIMARY KEY (`index`)"},
    {"chapter_info",
     "`index` INTEGER, pass_count INTEGER, str_count INTEGER, fastest_pass_time INTEGER,"
     " maximum_pass_count INTEGER, chest_stage INTEGER, chest_stage_count INTEGER, is_ancient_god INTEGER,"
     " has_cache INTEGER, map_data TEXT, cache_time INTEGER, cache_score INTEGER, cache_add_time INTEGER,"
     " entity_data TEXT, continuous_cache_count INTEGER, get_diamond_count INTEGER, purification_data TEXT,"
     " add_time_count INTEGER, PRIMARY KEY (`index`)"},
    {"plunder_army_data",
     "id INTEGER, attack_army TEXT, defense_army TEXT, plunder_reward TEXT, plunder_abnormal TEXT,"
     " PRIMARY KEY (id)"},
    {"hand_book_data", "id INTEGER, illustration INTEGER, objectType INTEGER, status INTEGER"},
    {"chat_set", "id INTEGER, translate INTEGER, remind INTEGER, PRIMARY KEY (id)"},
    {"plunder_history_army_data",
     "id INTEGER, enemy_id INTEGER, trophy INTEGER, win_flag INTEGER, trophy_change INTEGER,"
     " start_time INTEGER, url_icon TEXT, icon INTEGER, name TEXT, vip_level INTEGER, alliance_id INTEGER,"
     " AI_flag INTEGER, level INTEGER, army_data TEXT, PRIMARY KEY (id)"},
    {"level_chest_data", "pos INTEGER, id INTEGER, time_stamp INTEGER, state INTEGER, PRIMARY KEY (pos)"},
    {"task_data", "taskID INTEGER, currentCount INTEGER, recordCount INTEGER, isCompleted INTEGER, rewardID INTEGER"},
    {"daily_reward",
     "`index` INTEGER, table_id INTEGER, box_id INTEGER, status INTEGER, finish_time INTEGER,"
     " PRIMARY KEY (`index`)"},
    {"base_camp_map_data",
     "`index` INTEGER, data TEXT, entity_data TEXT, purification_data TEXT, PRIMARY KEY (`index`)"},
    {"paid_shop_data", "id INTEGER, buy_count INTEGER, PRIMARY KEY (id)"},
    {"vip_data",
     "id INTEGER, time INTEGER, RandShopList TEXT, refreshMount INTEGER, refreshAllMount INTEGER,"
     " useDiamondCardinalNumber INTEGER, lockAnimationStartIndexMount INTEGER, PRIMARY KEY (id)"},
    {"avatar_data", "avatarID INTEGER, currentCount INTEGER, isUnlocked INTEGER"},
    {"avatarFrame_data", "avatarID INTEGER, currentCount INTEGER, isUnlocked INTEGER"},
    {"base_camp_trophy", "`index` INTEGER, value TEXT, ball_value TEXT, PRIMARY KEY (`index`)"},
    {"notification_setting",
     "`index` INTEGER, title_context_id INTEGER, on_context_id INTEGER, off_context_id INTEGER,"
     " help_context_id INTEGER, isNo INTEGER, isHelp INTEGER, PRIMARY KEY (`index`)"},
    {"level_rank_data", "user_id INTEGER, value INTEGER, PRIMARY KEY (user_id)"},
    {"monster_rank_data", "user_id INTEGER, value INTEGER, PRIMARY KEY (user_id)"},
    {"handbook_rank_data", "user_id INTEGER, value INTEGER, PRIMARY KEY (user_id)"},
    {"task_rank_data", "user_id INTEGER, value INTEGER, PRIMARY KEY (user_id)"},
    {"plunder_rank_data", "user_id INTEGER, value INTEGER"},
    {"player_rank",
     "`index` INTEGER, monster_rank INTEGER, task_rank INTEGER, handbook_rank INTEGER, level_rank INTEGER,"
     " plunder_rank INTEGER, PRIMARY KEY (`index`)"},
    {"trophyball_data", "`index` INTEGER, value TEXT, PRIMARY KEY (`index`)"},
    {"batter_ball", "`index` INTEGER, value TEXT, PRIMARY KEY (`index`)"},
    {"trophyball_position", "level INTEGER, value TEXT, PRIMARY KEY (level)"},
    {"tutorial_data", "`index` TEXT, value TEXT, PRIMARY KEY (`index`)"},
    {"majorfestivalschapter_info",
     "`index` INTEGER, chapter_index INTEGER, cache_type INTEGER, map_data TEXT, entity_data TEXT,"
     " purification_data TEXT, PRIMARY KEY (`index`)"},
    {"unfinished", "name TEXT, matter TEXT, PRIMARY KEY (name)"},
    {"map_object_local_data",
     "delete_flag INTEGER, x INTEGER, y INTEGER, id INTEGER, collect_recharge_time INTEGER,"
     " spawn_recharge_time INTEGER, tap_recharge_time INTEGER, dead_time INTEGER, foundation_progress INTEGER",
     true},
    {"Blacklist", "id INTEGER, Dic TEXT, PRIMARY KEY (id)", true},
    {"LeagueCache", "id INTEGER, attack_army TEXT, refresh_time INTEGER, League_CacheData TEXT, PRIMARY KEY (id)",
     true},
    {"ActivityRedDot", "id INTEGER, show INTEGER, time INTEGER, redDotList Text, PRIMARY KEY (id)", true},
    {"PersonalityActivity", "id INTEGER, personality TEXT, PRIMARY KEY (id)", true},
    {"Video", "id INTEGER, day INTEGER, videomsg TEXT, PRIMARY KEY (id)", true},
};

std::span<const LocalTable> LocalTable::All() { return tables; }

const LocalTable* LocalTable::Find(std::string_view name)
{
    auto* found = std::ranges::find(tables, name, &LocalTable::name);
    return found == std::end(tables) ? nullptr : found;
}

std::string LocalTable::CreateText() const { return Format("CREATE TABLE IF NOT EXISTS {0} ({1})", name, columns); }

void LocalTable::BringUpToDate(engine::Database& database) const
{
    // The SQL that has created the table, followed by that of its indices. SQLite stores it without IF NOT EXISTS.
    auto made =
        database.Query("SELECT sql FROM sqlite_master WHERE tbl_name = @name AND sql IS NOT NULL ORDER BY type DESC",
                       {{"@name", name}});
    if (made.Size() == 0 || made[0][0].Text() == Format("CREATE TABLE {0} ({1})", name, columns)) return;
    database.Execute(Format("ALTER TABLE {0} RENAME TO former; {1}", name, CreateText()));
    // A new column of numbers reads as 0 in old rows. A new column of texts has no such default, so the old rows are
    // dropped.
    auto columnsWhere = [&](const char* condition) {
        constexpr const char* query = "SELECT group_concat('`' || name || '`') FROM pragma_table_info('{0}') WHERE {1}";
        return database.Scalar(Format(query, name, condition)).Text();
    };
    std::string common = columnsWhere("name IN (SELECT name FROM pragma_table_info('former'))");
    std::string newTexts = columnsWhere("type = 'TEXT' AND name NOT IN (SELECT name FROM pragma_table_info('former'))");
    if (!common.empty() && newTexts.empty()) {
        database.Execute(Format("INSERT OR IGNORE INTO {0} ({1}) SELECT {1} FROM former", name, common));
    }
    database.Execute("DROP TABLE former");
    for (size_t index = 1; index < made.Size(); index++) database.Execute(made[index][0].Text());
}

#include "game/map/saves/IslandSaves.h"

#include "engine/core/Numbers.h"
#include "engine/scene/Node.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/MapData.h"
#include "game/map/records/DataConvert.h"
#include "game/storage/LocalCache.h"

using engine::Database;

struct CacheIntArry {
    std::vector<int32_t> allId;
};
RECORD(CacheIntArry, allId)

namespace {

constexpr int64_t ms = 1000;         // the rows hold times in milliseconds
constexpr float placeScale = 10000;  // the places of floating objects are saved as whole numbers

void InsertMonster(Database& store, const MapObject& monster)
{
    engine::Vec3 place = monster.node->WorldPosition();
    // The columns state, wake_up_time and ap have the same values in all rows.
    store.Run("REPLACE INTO monster VALUES (?, ?, ?, ?, ?, 2, NULL, 2)", monster.monsterOnlyId, monster.Id(), place.x,
              place.y, monster.monsterName);
}

void InsertFloating(Database& store, int32_t number, const MapObject& floating)
{
    MapObjectGameData o = DataConvert::GetMapObjectGameData(floating);
    CacheIntArry contents;
    for (const MapObjectGameData& content : o.object_list) contents.allId.push_back(content.id);
    engine::Vec3 place = floating.node->WorldPosition();
    store.Run("INSERT INTO base_camp_floating VALUES (?, ?, ?, ?, ?, ?)", number, o.id,
              engine::Trunc32(place.x * placeScale), engine::Trunc32(place.y * placeScale),
              contents.allId.empty() ? "" : engine::ToJson(contents), o.dead_time * ms);
}

void InsertStanding(Database& store, int32_t number, const MapObject& object)
{
    MapObjectGameData o = DataConvert::GetMapObjectGameData(object);
    store.Run("INSERT INTO base_camp_object VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)", number, o.id, o.x,
              o.y, o.dead_time * ms, o.left_collect_count, o.current_max_collect_mount, o.collect_recharge_time * ms,
              o.left_spawn_count, o.spawn_max_mount, o.spawn_recharge_time * ms, o.left_tap_count, o.tap_max_mount,
              o.tap_recharge_time * ms, o.remain_amount, o.current_HP);
}

}  // namespace

void IslandSaves::SaveMapObjectData()
{
    Database& store = LocalCache::Store();
    store.Execute("DELETE FROM base_camp_floating; DELETE FROM base_camp_object; DELETE FROM monster");
    int32_t floating = 0, standing = 0;
    for (const auto& [id, objects] : MapRegistry::EntityMapObjectDic()) {
        for (MapObject* object : objects) {
            if (!object->IsOnLivingLand()) continue;
            object->TemporarySaveTimerTime();
            if (object->IsGroundObject()) {
                InsertStanding(store, ++standing, *object);
            } else if (object->IsMonster()) {
                InsertMonster(store, *object);
            } else {
                InsertFloating(store, ++floating, *object);
            }
        }
    }
}

void IslandSaves::SaveBaseCamp()
{
    if (OnIsland()) MapData::BaseCampLocaCacheChange();
}

#include "game/storage/IslandSaves.h"

#include "engine/core/Numbers.h"
#include "engine/scene/Node.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/loot/TrophyBall.h"
#include "game/map/MapData.h"
#include "game/map/records/DataConvert.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"

using engine::Database;

struct CacheIntArry {
    std::vector<int32_t> allId;
};
RECORD(CacheIntArry, allId)

namespace {

constexpr int64_t ms = 1000;  // these rows count in them

void InsertMonster(Database& store, const MapObject& monster)
{
    engine::Vec3 place = monster.node->WorldPosition();
    store.Run("REPLACE INTO monster VALUES (?, ?, ?, ?, ?, 2, NULL, 2)", monster.monsterOnlyId, monster.Id(), place.x,
              place.y, monster.name);
}

std::string ContentsOf(const MapObject& floating)
{
    const auto* ball = floating.node->Get<TrophyBall>();
    if (!ball || ball->Data().object_list.empty()) return {};
    CacheIntArry contents;
    for (const MapObjectGameData& content : ball->Data().object_list) contents.allId.push_back(content.id);
    return engine::ToJson(contents);
}

void InsertFloating(Database& store, int32_t number, const MapObject& floating)
{
    engine::Vec3 place = floating.node->WorldPosition();
    store.Run("INSERT INTO base_camp_floating VALUES (?, ?, ?, ?, ?, ?)", number, floating.Id(),
              engine::Trunc32(place.x * 10000), engine::Trunc32(place.y * 10000), ContentsOf(floating),
              DataConvert::GetMapObjectGameData(floating).dead_time * ms);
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
        for (const MapObject* object : objects) {
            // pending: MapObject::TemporarySaveTimerTime()
            if (object->BasicData().detachGrid && object->IsMonster()) {
                InsertMonster(store, *object);
            } else if (object->BasicData().detachGrid) {
                InsertFloating(store, ++floating, *object);
            } else if (object->IsPurified()) {
                InsertStanding(store, ++standing, *object);
            }
        }
    }
}

void IslandSaves::SaveBaseCamp()
{
    if (GlobalVariable::GameState() == GameState::MainSceneMode) MapData::BaseCampLocaCacheChange();
}

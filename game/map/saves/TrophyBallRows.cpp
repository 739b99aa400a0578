#include "game/map/saves/TrophyBallRows.h"

#include "game/core/Debug.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/storage/LocalCache.h"

using engine::Database;
using engine::Dict;
using engine::Json;
using engine::Vec3;

namespace {

// Lists of objects are stored as JSON arrays of strings.
Json ToTexts(const std::vector<MapObjectGameData>& objects)
{
    Json texts = Json::Array();
    for (const MapObjectGameData& object : objects) texts.Add(TrophyBallRows::ToStoredObject(object).ToText());
    return texts;
}

std::vector<MapObjectGameData> FromTexts(const Json& texts)
{
    std::vector<MapObjectGameData> objects;
    for (const Json& text : texts.Elements()) {
        objects.push_back(TrophyBallRows::FromStoredObject(Json::Parse(text.As<std::string>())));
    }
    return objects;
}

MapObjectGameData ReadBall(const Json& ball, const Json& contents)
{
    MapObjectGameData record = TrophyBallRows::FromStoredObject(ball);
    record.object_list = FromTexts(contents);
    return record;
}

template <class F>
void EachRow(const char* table, F read)
{
    for (const auto& row : LocalCache::LoadTable(table)) {
        try {
            read(row);
        } catch (const engine::JsonError& error) {
            Debug::LogErrorFormat("检查战利品球本地存储逻辑 {0}: {1}", table, error.what());
        }
    }
}

}  // namespace

Json TrophyBallRows::ToStoredObject(const MapObjectGameData& record)
{
    return Json::Object({{"id", record.id},
                         {"x", record.x},
                         {"y", record.y},
                         {"status", record.status},
                         {"signState", record.signState},
                         {"hp", record.current_HP},
                         {"only_id", record.only_id},
                         {"name", record.name},
                         {"actionPoints", record.actionPoints},
                         {"remain_amount", record.remain_amount},
                         {"left_tap_count", record.left_tap_count},
                         {"tap_max_mount", record.tap_max_mount},
                         {"tap_recharge_time", record.tap_recharge_time},
                         {"left_spawn_count", record.left_spawn_count},
                         {"spawn_max_mount", record.spawn_max_mount},
                         {"spawn_recharge_time", record.spawn_recharge_time},
                         {"dead_time", record.dead_time},
                         {"delete_time", record.delete_time},
                         {"left_collect_count", record.left_collect_count},
                         {"current_max_collect_mount", record.current_max_collect_mount},
                         {"collect_recharge_time", record.collect_recharge_time},
                         {"shop_id", record.shop_id},
                         {"foundation_progress", record.foundation_progress},
                         {"sleep_TimeStamp", record.sleep_TimeStamp},
                         {"sleeper_List", engine::ToJson(record.sleeper_List)},
                         {"level_id", record.level_id}});
}

MapObjectGameData TrophyBallRows::FromStoredObject(Json stored)
{
    stored["current_HP"] = stored.Get<int32_t>("hp");
    stored["sleeper_List"] = Json::Parse(stored.Get<std::string>("sleeper_List"));
    return stored.As<MapObjectGameData>();
}

void TrophyBallRows::SaveChapterTrophyball()
{
    Database& store = LocalCache::Store();
    store.Run("DELETE FROM trophyball_data");
    for (const auto& [chapter, balls] : TrophyBallMgr::ChapterEmptyBallDic()) {
        Json value = Json::Array();
        for (const MapObjectGameData& ball : balls) {
            value.Add(ToStoredObject(ball));
            value.Add(ToTexts(ball.object_list));
        }
        store.Run("INSERT INTO trophyball_data VALUES (?, ?)", chapter, value.ToText());
    }
}

void TrophyBallRows::SaveCampTrophyBall()
{
    Database& store = LocalCache::Store();
    store.Run("DELETE FROM base_camp_trophy");
    int32_t index = 0;
    for (const MapObjectGameData& ball : TrophyBallMgr::BaseCampTrophyBallList()) {
        store.Run("INSERT INTO base_camp_trophy VALUES (?, ?, ?)", index++, ToTexts(ball.object_list).ToText(),
                  ToStoredObject(ball).ToText());
    }
}

void TrophyBallRows::SaveTrophyballPosition()
{
    Database& store = LocalCache::Store();
    store.Run("DELETE FROM trophyball_position");
    for (const auto& [chapter, places] : TrophyBallMgr::BallPos()) {
        Json value = Json::Array();
        for (Vec3 place : places) value.Add(Json::Object({{"x", place.x}, {"y", place.y}, {"z", place.z}}));
        store.Run("INSERT INTO trophyball_position VALUES (?, ?)", chapter, value.ToText());
    }
}

void TrophyBallRows::SaveBatterballData()
{
    Database& store = LocalCache::Store();
    store.Run("DELETE FROM batter_ball");
    for (const auto& [chapter, balls] : BatterballMgr::BatterballDic()) {
        store.Run("INSERT INTO batter_ball VALUES (?, ?)", chapter, ToTexts(balls).ToText());
    }
}

Dict<int32_t, TrophyBallRows::Records> TrophyBallRows::LoadBatterballs()
{
    Dict<int32_t, Records> chapters;
    EachRow("batter_ball",
            [&](const auto& row) { chapters[row["index"].Int()] = FromTexts(Json::Parse(row["value"].Text())); });
    return chapters;
}

Dict<int32_t, TrophyBallRows::Records> TrophyBallRows::LoadChapterTrophyball()
{
    Dict<int32_t, Records> chapters;
    bool isWhole = true;  // each ball is followed by its contents; if the last contents are missing, reading ends
    EachRow("trophyball_data", [&](const auto& row) {
        if (!isWhole) return;
        Json value = Json::Parse(row["value"].Text());
        isWhole = value.Size() % 2 == 0;
        if (!isWhole) return Debug::LogError("检查战利品球本地存储逻辑");
        Records balls;
        for (size_t i = 0; i < value.Size(); i += 2) balls.push_back(ReadBall(value.At(i), value.At(i + 1)));
        chapters[row["index"].Int()] = std::move(balls);
    });
    return chapters;
}

TrophyBallRows::Records TrophyBallRows::LoadCampTrophyBall()
{
    Records balls;
    EachRow("base_camp_trophy", [&](const auto& row) {
        balls.push_back(ReadBall(Json::Parse(row["ball_value"].Text()), Json::Parse(row["value"].Text())));
    });
    return balls;
}

Dict<int32_t, std::vector<Vec3>> TrophyBallRows::LoadTrophyballPosition()
{
    Dict<int32_t, std::vector<Vec3>> chapters;
    EachRow("trophyball_position", [&](const auto& row) {
        std::vector<Vec3> places;
        Json saved = Json::Parse(row["value"].Text());
        for (const Json& place : saved.Elements()) {
            places.emplace_back(place.Get<float>("x"), place.Get<float>("y"), place.Get<float>("z"));
        }
        chapters[row["level"].Int()] = std::move(places);
    });
    return chapters;
}

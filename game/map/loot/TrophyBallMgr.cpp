#include "game/map/loot/TrophyBallMgr.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/loot/TrophyBall.h"
#include "game/map/loot/TrophyBallSpacing.h"
#include "game/map/MapBuild.h"
#include "game/map/MapCamera.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/TrophyBallRows.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using Records = std::vector<MapObjectGameData>;

namespace {

constexpr int32_t baseCamp = 0;  // value of MapBuild::CurrentChapterIndex on the island

struct State {
    Records baseCampTrophyBallList;
    Dict<int32_t, Records> chapterEmptyBallDic;
    Dict<int32_t, std::vector<Vec3>> ballPos;  // by chapter; see BallPos
};
PerGame<State> S;

bool CanBeInBall(const MapObjectData* row)
{
    return row && (!row->detachGrid || row->illustration == int32_t(Handbook::Monster));
}

std::vector<int32_t> ContentIds(const MapObjectGameData& ball)
{
    std::vector<int32_t> ids;
    for (const MapObjectGameData& content : ball.object_list) ids.push_back(content.id);
    return ids;
}

// Whether a record of the server and one of this device stand for the same ball: the same contents in the same order.
// Heaps of gold and stone must be equally large, and special balls must hold the same and both be paid for or not.
bool TrophyBallEqual(const MapObjectGameData& a, const MapObjectGameData& b)
{
    return a.id == b.id && std::ranges::equal(a.object_list, b.object_list, [](const auto& one, const auto& other) {
               return one.id == other.id && std::max(one.remain_amount, 0) == std::max(other.remain_amount, 0) &&
                      one.shop_id == other.shop_id && one.status == other.status;
           });
}

// Copies times that the server does not know from the record on this device.
void TakeOverTimes(MapObjectGameData& ball, const MapObjectGameData& kept)
{
    for (size_t i = 0; i < ball.object_list.size(); i++) {
        const MapObjectGameData& from = kept.object_list[i];
        MapObjectGameData& to = ball.object_list[i];
        to.dead_time = from.dead_time;
        to.delete_time = from.delete_time;
        to.tap_recharge_time = from.tap_recharge_time;
        to.collect_recharge_time = from.collect_recharge_time;
        to.spawn_recharge_time = from.spawn_recharge_time;
    }
}

// Copies how far building sites have come, which the server does not know either, from the first equal ball in `kept`.
// That record is then removed, so that each ball gets its own.
void TakeOverProgress(MapObjectGameData& ball, Records& kept)
{
    auto same = std::ranges::find_if(kept, [&](const auto& one) { return TrophyBallEqual(ball, one); });
    if (same == kept.end()) return;
    for (size_t i = 0; i < ball.object_list.size(); i++) {
        ball.object_list[i].foundation_progress = same->object_list[i].foundation_progress;
    }
    kept.erase(same);
}

Vec3 GetCachePos(int32_t chapter, size_t index)
{
    const std::vector<Vec3>* places = S().ballPos.Find(chapter);
    return places && index < places->size() ? (*places)[index] : TrophyBallMgr::INIT_POS;
}

Records& RecordsOfThisMap()
{
    int32_t chapter = MapBuild::CurrentChapterIndex();
    return chapter == baseCamp ? S().baseCampTrophyBallList : S().chapterEmptyBallDic[chapter];
}

// The first record with the contents of a ball on the map in play. Balls with equal contents are interchangeable.
Records::iterator RecordOf(const MapObjectGameData& ball)
{
    return std::ranges::find(RecordsOfThisMap(), ball.object_list, &MapObjectGameData::object_list);
}

MapObject* PutOnMap(Vec3 pos, const MapObjectGameData& record)
{
    MapObject* ball = MapPlacing::AddMapObjectOnPosition(pos, record.id);
    if (!ball) return nullptr;
    ball->node->Get<TrophyBall>()->TrophyBallInit(record);
    VFXMgr::PlayTrophyBall(ball->node);
    TrophyBallSpacing::AdjustTrophyBallPosition(*ball);
    return ball;
}

}  // namespace

int32_t TrophyBallMgr::GetTrophyBallByRarity(int32_t rarity) { return trophyBallID[size_t(std::clamp(rarity, 0, 5))]; }

int32_t TrophyBallMgr::GetTrophyBallID(int32_t entityID)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(entityID);
    return GetTrophyBallByRarity(row ? row->rarity : 1);
}

int32_t TrophyBallMgr::GetTrophyBallID(const std::vector<int32_t>& entityIDList)
{
    int32_t rarest = trophyBallID[0];
    for (int32_t id : entityIDList) rarest = std::max(rarest, GetTrophyBallID(id));
    return rarest;
}

bool TrophyBallMgr::IsTrophyBall(int32_t entityID)
{
    return std::find(trophyBallID.begin(), trophyBallID.end(), entityID) != trophyBallID.end();
}

const Records& TrophyBallMgr::BaseCampTrophyBallList() { return S().baseCampTrophyBallList; }
const Dict<int32_t, Records>& TrophyBallMgr::ChapterEmptyBallDic() { return S().chapterEmptyBallDic; }
const Dict<int32_t, std::vector<Vec3>>& TrophyBallMgr::BallPos() { return S().ballPos; }

void TrophyBallMgr::ClearLevelData(int32_t chapterIndex)
{
    if (chapterIndex < 1) return;
    S().chapterEmptyBallDic.Remove(chapterIndex);
    S().ballPos.Remove(chapterIndex);
}

// ---- new balls

Vec3 TrophyBallMgr::ViewCenter()
{
    const MapCamera* camera = MapCamera::Instance();
    return camera ? Vec3(camera->CameraPosition().XY()) : INIT_POS;
}

MapObjectGameData TrophyBallMgr::GetNewTrophyBallData(std::vector<int32_t> idList)
{
    std::erase_if(idList, [](int32_t id) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
        if (!row) Debug::LogErrorFormat("{0} is neither a currency nor an object", id);
        if (row && !CanBeInBall(row)) Debug::LogErrorFormat("试图向战利品球添加非生物浮空物体：{0}", id);
        return !CanBeInBall(row);
    });
    MapObjectGameData ball{.id = GetTrophyBallID(idList)};
    for (int32_t id : idList) ball.object_list.emplace_back().id = id;
    return ball;
}

MapObject* TrophyBallMgr::BringHome(MapObjectGameData ball, Vec3 place)
{
    if (ball.object_list.empty()) return nullptr;
    if (OnIsland() && !MapBuild::IsMapInitialzeLoading()) return AddTrophyBallEntity(place, std::move(ball));
    // While the island is being built, some new balls may be on it already. Their records must stay the last ones,
    // because InitTrophyBalls creates balls for all others.
    Records& records = S().baseCampTrophyBallList;
    size_t floating = OnIsland() ? TrophyBallSpacing::AllTrophyBallList().size() : 0;
    records.insert(records.end() - ptrdiff_t(std::min(floating, records.size())), std::move(ball));
    return nullptr;
}

MapObject* TrophyBallMgr::BringHome(const std::vector<int32_t>& idList, Vec3 place)
{
    return BringHome(GetNewTrophyBallData(idList), place);
}

MapObject* TrophyBallMgr::BringHome(const GameProto::Map_object_data& ball)
{
    MapObjectGameData record = DataConvert::ConverServeMapObjectData(ball, 0, 0);
    record.id = DataConvert::CalculateTrophyBallID(ball);
    return BringHome(std::move(record));
}

MapObject* TrophyBallMgr::AddTrophyBall(Vec3 pos, std::vector<int32_t> idList)
{
    MapObjectGameData ball = GetNewTrophyBallData(std::move(idList));
    return ball.object_list.empty() ? nullptr : AddTrophyBallEntity(pos, std::move(ball));
}

MapObject* TrophyBallMgr::AddTrophyBall(Point point, std::vector<int32_t> idList)
{
    return AddTrophyBall(MapCells::GetWorldPosByPoint(point), std::move(idList));
}

MapObject* TrophyBallMgr::AddTrophyBall(Vec3 pos, const MapObject& content)
{
    if (!CanBeInBall(&content.BasicData())) {
        Debug::LogErrorFormat("试图向战利品球添加非生物浮空物体：{0}", content.Id());
        return nullptr;
    }
    MapObjectGameData record;
    record.id = GetTrophyBallID(content.Id());
    record.x = content.InstantPos().x;
    record.y = content.InstantPos().y;
    record.object_list.push_back(DataConvert::GetMapObjectGameData(content));
    return AddTrophyBallEntity(pos, std::move(record));
}

MapObject* TrophyBallMgr::AddTrophyBallEntity(Vec3 pos, MapObjectGameData record)
{
    MapObject* ball = PutOnMap(pos, record);
    bool isTestMap = GlobalVariable::GameState() == GameState::TestChapter;
    bool isKept = OnIsland() || InChapter() || InFestival() || isTestMap;
    if (isKept) RecordsOfThisMap().push_back(std::move(record));
    return ball;
}

// ---- loading

void TrophyBallMgr::InitDataFromCache()
{
    State& s = S();
    s.ballPos = TrophyBallRows::LoadTrophyballPosition();
    s.chapterEmptyBallDic = TrophyBallRows::LoadChapterTrophyball();
    s.baseCampTrophyBallList = TrophyBallRows::LoadCampTrophyBall();
}

// The server decides which balls there are on the island, and what is in them. Cells and times come from the records on
// this device, which are taken in turn. Hours of building must not be lost when the two lists differ.
void TrophyBallMgr::InitDataFromServer(const GameProto::Camp_data& camp)
{
    Debug::Log("TrophyBallMgr -> 加载关卡战利品球数据");
    InitDataFromCache();
    Debug::Log("TrophyBallMgr -> 加载大本营战利品球数据");
    State& s = S();
    const Records kept = std::exchange(s.baseCampTrophyBallList, {});
    Records sites = kept;
    for (const GameProto::Map_object_data& ball : camp.floating()) {
        MapObjectGameData record = DataConvert::ConverServeMapObjectData(ball, 0, 0);
        record.id = GetTrophyBallID(ContentIds(record));
        if (!kept.empty()) {
            const MapObjectGameData& known = kept[s.baseCampTrophyBallList.size() % kept.size()];
            record.x = known.x;
            record.y = known.y;
            if (TrophyBallEqual(record, known)) TakeOverTimes(record, known);
        }
        TakeOverProgress(record, sites);
        s.baseCampTrophyBallList.push_back(std::move(record));
    }
}

void TrophyBallMgr::InitTrophyBalls()
{
    if (InRaid()) return;
    int32_t chapter = MapBuild::CurrentChapterIndex();
    if (MapBuild::IsMapUnplayed()) return ClearLevelData(chapter);
    Records& records = RecordsOfThisMap();
    // Skips the last records, whose balls were created during the build and are on the map already.
    size_t floating = TrophyBallSpacing::AllTrophyBallList().size();
    for (size_t i = 0; i + floating < records.size(); i++) {
        MapObjectGameData& record = records[i];
        record.id = GetTrophyBallID(ContentIds(record));
        PutOnMap(GetCachePos(chapter, i), record);
    }
}

void TrophyBallMgr::RecordBallPos()
{
    std::vector<Vec3> places;
    for (const MapObject* ball : TrophyBallSpacing::AllTrophyBallList()) {
        if (ball->IsTrophyBallPurified()) places.push_back(ball->node->WorldPosition());
    }
    S().ballPos[MapBuild::CurrentChapterIndex()] = std::move(places);
}

bool TrophyBallMgr::ShouldInit(const MapObjectGameData& c)
{
    auto isCounting = [](int32_t left, int32_t most) { return left >= 0 && most > 0; };
    bool hasLived = c.current_HP > 0 || c.remain_amount > 0 ||
                    isCounting(c.left_collect_count, c.current_max_collect_mount) ||
                    isCounting(c.left_spawn_count, c.spawn_max_mount) || isCounting(c.left_tap_count, c.tap_max_mount);
    return !hasLived && c.shop_id < 1 && c.taskID < 1;
}

// ---- opening a ball

bool TrophyBallMgr::CheckDataValid(const MapObjectGameData& ball)
{
    const Records& records = RecordsOfThisMap();
    bool valid = RecordOf(ball) != records.end();
    if (!valid) Debug::LogErrorFormat("无合法战利品球*{0}", ball.id);
    return valid;
}

void TrophyBallMgr::UpdateTrophyBallData(const MapObjectGameData& opened, const std::vector<int32_t>& removed,
                                         const GameProto::Update_object_event& cameOut)
{
    Records& records = RecordsOfThisMap();
    auto record = RecordOf(opened);
    if (record == records.end()) return Debug::LogFormat("点击了一个不在记录中的战利品球: {0}", opened.id);

    GameProto::Update_floating_event event;
    event.set_total_floating_size(uint32_t(records.size()));
    event.set_index(uint32_t(record - records.begin()));
    *event.mutable_floating_object() = DataConvert::GetMapObjectData(*record);
    *event.mutable_update_object() = cameOut;
    if (removed.size() == opened.object_list.size()) {
        event.set_type(GameProto::UPDATE_FLOATING_TYPE_DELETE);
        records.erase(record);
        // Later balls move up into the places before theirs, so the last place is free.
        std::vector<Vec3>* places = S().ballPos.Find(MapBuild::CurrentChapterIndex());
        if (places && event.index() < places->size()) places->pop_back();
    } else {
        event.set_type(GameProto::UPDATE_FLOATING_TYPE_UPDATE);
        for (int32_t place : removed) {
            event.add_remove_included_objects(uint32_t(place));
            record->object_list.erase(record->object_list.begin() + place);
        }
    }
    if (MapBuild::CurrentChapterIndex() == baseCamp) NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_FLOATING, &event);
    Debug::Log("TrophyBallMgr", engine::Format("打开战利品球:{0}，包含物体:{1}， 实际放出:{2}", event.index(),
                                               opened.object_list.size(), removed.size()));
}

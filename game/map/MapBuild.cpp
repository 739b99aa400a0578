#include "game/map/MapBuild.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/scene/Node.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/AwakeMonsters.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapObjectTimerControl.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBall.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/MapPicture.h"
#include "game/map/MapRules.h"
#include "game/map/records/ObjectReport.h"
#include "game/map/saves/CellRows.h"
#include "game/map/saves/SaveInTime.h"
#include "game/map/tiles/MapLayers.h"
#include "game/map/tiles/MapTiles.h"
#include "game/map/widgets/PurifyProgressbar.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/ThrowItemAnimationTemplate.h"
#include "game/presentation/TipFlyMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Routine;

namespace {

constexpr int32_t YIELD_THRESHOLD = 100;  // cells that are built in one frame
constexpr int32_t largestSide = 200;      // in cells; the data of a larger map must be broken

using Records = engine::Dict<MapObjectGameDataKey, MapObjectGameData>;
using Misplaced = std::vector<MapObjectGameData>;  // objects whose cells are already occupied

struct State : engine::Owner {
    int32_t currentChapterIndex = 0;
    engine::RoutineHandle build;
    bool isMapInitialzeLoading = true;
    bool isMapClearing = false;
    bool isMapUnplayed = false;
    int32_t effectiveBlocksCount = 0;
};
engine::PerGame<State> S;

// Whether clouds lie on the area. On other players' islands the ids of such areas begin elsewhere.
bool IsCovered(int32_t sealLockId) { return sealLockId >= (InRaid() ? 1 : 100); }

// Whether the area is a high-end one, whose clouds look different. On other players' islands its id decides.
bool IsHighEnd(int32_t sealLockId)
{
    if (InRaid()) return sealLockId > 500;
    const MapUnlockData* area = TableDataMgr::GetSingleMapUnlockData(sealLockId);
    return area && area->IsHighEnd();
}

bool IsFreeMonster(const MapObjectData& row)
{
    return row.detachGrid && Handbook(row.illustration) == Handbook::Monster;
}

bool IsRoamingEnemy(const MapObjectData& row)
{
    return row.objectType == MapObject::OBJECT_TYPE_EVIL_MONSTER && EvilMonstersRoam();
}

// The saved record of each object: by its cell, or by its unique number if it moves about.
Records IndexRecords(const EntityAndMonsterDataCache& objects)
{
    Records records;
    for (const MapObjectGameData& record : objects.entityList) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(record.id);
        if (!row) {
            Debug::LogErrorFormat("[x:{0},y:{1}]发生了致命错误----->>>>>>表数据里并不存在服务器发送过来的物品{2}",
                                  record.x, record.y, record.id);
            continue;
        }
        // TrophyBallMgr saves and restores loot balls.
        if (row->objectType == MapObject::OBJECT_TYPE_LOCKED_TROPHY_BALL) continue;
        if (row->objectType == MapObject::OBJECT_TYPE_TROPHY_BALL) continue;
        bool moves = IsFreeMonster(*row) || row->objectType == MapObject::OBJECT_TYPE_EVIL_MONSTER;
        MapObjectGameDataKey key = moves ? MapObjectGameDataKey{0, 0, record.id, record.only_id}
                                         : MapObjectGameDataKey{record.x, record.y, record.id, 0};
        if (const MapObjectGameData* kept = records.Find(key)) {
            Debug::LogErrorFormat("这里有点问题，需要排查一下  key居然相同了！！！{0}-{1}-{2}", kept->id, kept->x,
                                  kept->y);
            continue;
        }
        records[key] = record;
    }
    return records;
}

// ---- one cell

void PlaceLand(const MapGridGameData& record, MapGrid& cell)
{
    MapLayers& layers = MapLayers::Get();
    const VegetationData* kind = TableDataMgr::GetSingleVegetationData(record.hasVegetation);
    cell.vegetationId = record.hasVegetation;
    cell.vegetationHue = kind ? kind->hueValue : 0;
    if (record.hasTerrain == 1) {
        layers.wallMap->SetTileAndUpdateNeighbours(cell.point, MapTiles::Find("wallTile"));
        // The task to cure all land does not include high-end areas.
        if (!IsHighEnd(record.sealLockId)) S().effectiveBlocksCount++;
    } else if (record.hasTerrain == 2) {
        layers.entityMap->SetTileAndUpdateNeighbours(cell.point, MapTiles::Find("bridgeTile"));
    }
    if (kind) layers.vegetationMap->SetTileAndUpdateNeighbours(cell.point, MapTiles::Find("vegetationTile"));
}

// An object that was withdrawn from the game is deleted, at the server too.
void DeleteUnknown(Point cell, int32_t id)
{
    if (MapPicture::IsFromNewerTables(id)) return Debug::LogErrorFormat("There is no map object with the id {0}", id);
    Debug::LogError("纠错代码启动:如果entityId不存在于数据表 就证明是个非正常数据 直接进行删除！！！！");
    ObjectReport report;
    report.Remove(cell, id);
    report.Send(GameProto::OBJECT_ACT_TYPE_DELETE);
}

// Returns false if the object's cells are already occupied.
bool PlaceObject(const MapGridGameData& record, MapGrid& cell, Records& records, Misplaced& misplaced)
{
    if (record.entityId == 0) return true;
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(record.entityId);
    if (!row) {
        DeleteUnknown(cell.point, record.entityId);
        return true;
    }
    if (IsFreeMonster(*row) || IsRoamingEnemy(*row)) {
        MapPlacing::AddMapObjectOnPosition(cell.point, record.entityId);
        return true;
    }
    std::vector<MapGrid*> area = MapCells::GetMapGridDatas(cell.point, MapObject::AreaOf(*row));
    if (std::ranges::any_of(area, [](const MapGrid* one) { return bool(one->entity); })) {
        Debug::LogError("纠错代码启动:格子上已经有建筑了，不能继续往这里放东西 转移到战利品球中！！！！");
        MapObjectGameDataKey key{record.x, record.y, record.entityId, 0};
        const MapObjectGameData* known = records.Find(key);
        misplaced.push_back(known ? *known : MapObjectGameData{.id = record.entityId, .x = record.x, .y = record.y});
        records.Remove(key);
        return false;
    }
    cell.entityId = record.entityId;
    MapLayers::Get().entityMap->SetTileAt(cell.point, MapTiles::Find("Tile" + std::to_string(record.entityId)),
                                          TileMap::Neighbours::Stay);
    return true;
}

void PlaceCover(const MapGridGameData& record, MapGrid& cell)
{
    if (!IsCovered(record.sealLockId)) return;
    const char* tile = IsHighEnd(record.sealLockId) ? "sealLockTileForPurchase" : "sealLockTile";
    MapLayers::Get().sealLockMap->SetTileAndUpdateNeighbours(cell.point, MapTiles::Find(tile));
}

void SetState(const MapGridGameData& record, MapGrid& cell)
{
    cell.deadLandData = TableDataMgr::GetSingleDeadLandData(record.purificationLevel);
    cell.sealLockId = record.sealLockId;
    bool isBridge = record.hasTerrain == 2;
    if (record.sealLockId != 0 || record.hasTerrain == 0) {
        cell.SetStatus(MapGridState::Locked);
    } else if (record.purificationLevel != 0) {
        cell.SetStatus(MapGridState::UnlockButDead);
    } else {
        bool isOccupied = isBridge || MapPicture::IsFromNewerTables(record.entityId);
        cell.SetStatus(isOccupied ? MapGridState::Locked : MapGridState::UnlockAndCured);
    }
    if (cell.entity) MapRegistry::RecordMapObjectWhenLoadMap(cell.entity.Get());
}

// ---- setting up the objects, once all of them are placed

// Puts each object into a loot ball and opens the ball at once. So the object lands on the nearest free place, or waits
// in its ball until there is room.
void Relocate(const Misplaced& misplaced)
{
    std::vector<MapObject*> balls;
    for (const MapObjectGameData& content : misplaced) {
        Point cell(content.x, content.y);
        MapObjectGameData record{.id = TrophyBallMgr::GetTrophyBallID(content.id), .object_list = {content}};
        MapObject* ball = TrophyBallMgr::AddTrophyBallEntity(MapCells::GetWorldPosByPoint(cell), std::move(record));
        if (!ball) continue;
        ObjectReport report;
        report.Remove(cell, content.id);
        report.AddFloating(ball);
        report.Send(GameProto::OBJECT_ACT_TYPE_NIL);
        balls.push_back(ball);
    }
    if (balls.empty()) return;
    Debug::LogError("纠错代码启动:部分通过纠错逻辑放入战利品球中的物品  自动解锁放置到场上！！");
    for (MapObject* ball : balls) ball->node->Get<TrophyBall>()->OnTrophyBallClick();
}

void RestoreObjects(const Records& records)
{
    for (const auto& [key, record] : records) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(record.id);
        MapObject* object = nullptr;
        if (IsFreeMonster(*row)) {
            object = MapRegistry::CreateMapObject(record.id, record.only_id);
            MapRegistry::ReserveMonsterOnlyId(record.only_id);
        } else if (IsRoamingEnemy(*row)) {
            object = MapPlacing::AddMapObjectOnPosition(Point(record.x, record.y), record.id);
        } else {
            const MapGrid* cell = MapCells::GetMapGridData(record.x, record.y);
            if (cell) object = cell->entity.Get();
        }
        if (object) {
            // One broken record must not keep the player from his island.
            engine::Guard("a saved object", [object, &record = record] { object->InitializeGameData(record, true); });
        } else {
            Debug::LogErrorFormat("这是一个异常(合成或是拖拽等操作没有对物体进行TakeOut造成了数据残留):{0}-{1}-{2}",
                                  record.x, record.y, record.id);
        }
    }
}

void InitializeNewObjects()
{
    for (const auto& [id, objects] : MapRegistry::EntityMapObjectDic()) {
        for (MapObject* object : MapRegistry::ObjectList(objects)) object->InitializeExtraGameData();
    }
}

// Where the camera looks first on the current map.
Vec3 FirstSight()
{
    std::vector<int32_t> place;
    const int32_t map = MapBuild::CurrentChapterIndex();
    const LevelData* chapter = InChapter() ? TableDataMgr::GetSingleLevelData(map) : nullptr;
    if (chapter) place = chapter->cameraPos;
    const EventLevelData* festival = InFestival() ? TableDataMgr::GetSingleEventLevelData(map) : nullptr;
    if (festival) place = festival->cameraPos;
    if (place.size() != 2) return MapMgr::Camera_InitPos;
    Vec3 start = MapCells::GetWorldPosByPoint(Point(place[0], place[1]));
    start.x = 0;  // the middle of the camera's range; of the cell only the height counts
    return start;
}

// The last steps for the island, a chapter or a festival. Raids skip them.
void FinishMap()
{
    if (OnIsland()) {
        MapUnlock::MapUnlockInit();
        LandChanges::PlunderSealLand(MapRules::Here().DarkenedCells());
    }
    AwakeMonsters::InitializeAllSleepBuilding();
    if (InChapter()) MapMgr::AllEntityTimerPause();  // until the chapter begins
    if (OnIsland()) MapObjectTimerControl::Init();   // the objects have caught up with the player's time away
    Debug::LogFormat("所有的有效地块总数(不为空 并且 非高端区的) = {0}", S().effectiveBlocksCount);
}

// Builds the map over several frames if a loading screen hides it, else at once.
Routine BuildMap(MapSnapshot snapshot, Records records, bool isHidden)
{
    // Cells that a broken record places outside the map are left out.
    std::vector<std::pair<const MapGridGameData*, MapGrid*>> cells;
    for (const MapGridGameData& record : snapshot.map.playerDataList) {
        MapGrid* cell = MapCells::GetMapGridData(record.x, record.y);
        if (cell) cells.emplace_back(&record, cell);
    }
    auto total = int32_t(MapCells::MapGrids().size());
    int32_t done = 0;
    Misplaced misplaced;
    for (auto [record, cell] : cells) {
        PlaceLand(*record, *cell);
        const bool fits = PlaceObject(*record, *cell, records, misplaced);
        PlaceCover(*record, *cell);
        if (!isHidden || !fits) continue;  // the loading bar leaves out cells whose object did not fit
        MapBuild::Event_LoadingMapContent().Raise(++done, total);
        if (done % YIELD_THRESHOLD == 0) co_await engine::EndOfFrame{};
    }
    for (auto [record, cell] : cells) {
        SetState(*record, *cell);
        cell->Event_GameRuningMapGridStatusChanged = LandChanges::EventMapGridStatusChange;
    }
    for (const PurificationData& record : snapshot.purification.purificationList) {
        MapGrid* cell = MapCells::GetMapGridData(record.x, record.y);
        if (!cell || record.value < 1) continue;
        // An update may have lowered the points that the cell needs. Then the next orb cures the cell, because the
        // server would not hear of a cure during the build.
        const int32_t most = cell->deadLandData ? cell->deadLandData->pureNeed1 - 1 : record.value;
        cell->SetCurPurificationValue(std::min(record.value, most));
    }
    if (OnIsland()) Relocate(misplaced);
    if (records.Empty()) {
        InitializeNewObjects();
    } else {
        RestoreObjects(records);
    }
    if (!InRaid()) FinishMap();
    S().isMapInitialzeLoading = false;
    MapBuild::Event_MapInitialzeLoadFinish().RaiseToAll();
    CellRows::CreatMapObjectLocalDataTable();
    SaveInTime::InitializeDataTabel();
}

void SetUpCamera(const MapDataCache& map)
{
    CameraGestureMgr* camera = CameraGestureMgr::Instance();
    if (!camera) return;
    const TileMap& cells = *MapLayers::Get().entityMap;
    // The view may show the map and some cells of sea around it.
    float across = cells.IsoWidth() * float(map.width + map.height + 8) * 0.5f;
    float high = cells.IsoHeight() * float(map.width + map.height + 16) * 0.5f;
    constexpr float closestView = 4;
    camera->Init(closestView, {across * -0.5f, -7, across, high});
    if (InRaid()) return;
    camera->ScaleCameraInstant(OnIsland() ? float(PlayerProfile::LoadGameCameraOrthographicSize()) / 10
                                          : CameraGestureMgr::ENTER_GAME_ORTHOGRAPHIC_SIZE);
    camera->MoveCameraInstant(FirstSight());  // else the player sees the open sea first
}

void Build(const MapSnapshot& snapshot, bool isHidden)
{
    MapBuild::ClearMap();
    int32_t width = snapshot.map.width, height = snapshot.map.height;
    if (width < 1 || height < 1 || width > largestSide || height > largestSide) {
        return Debug::LogErrorFormat("A map of {0} x {1} cells cannot be built", width, height);
    }
    S().isMapInitialzeLoading = true;
    S().isMapUnplayed = snapshot.isUnplayed;
    S().effectiveBlocksCount = 0;
    MapCells::CreateCells(width, height);
    MapLayers::Get().ResizeMap(width, height);
    SetUpCamera(snapshot.map);
    S().build = S().Run(BuildMap(snapshot, IndexRecords(snapshot.objects), isHidden));
}

// If no build is running, isMapInitialzeLoading keeps its value: it has to be true until the first map is built.
void StopBuild()
{
    if (S().build.Running()) S().isMapInitialzeLoading = false;
    S().build.Stop();
}

}  // namespace

int32_t MapBuild::CurrentChapterIndex() { return S().currentChapterIndex; }
void MapBuild::SetCurrentChapterIndex(int32_t index)
{
    S().currentChapterIndex = index;
    GuideLogUpLoad::SetChapter(index);
}

void MapBuild::LoadMapInitialzeData(const MapSnapshot& snapshot) { Build(snapshot, true); }

void MapBuild::LoadPlunderData(const MapData::GridList& grid, bool isHaveLoading)
{
    if (OnIsland()) MapData::BaseCampLocaCacheChange();
    LeaveMapFor(GameState::PlunderMode);
    Build(MapData::PlunderedLand(grid), isHaveLoading);
}

void MapBuild::ClearMap()
{
    StopBuild();
    ThrowItemAnimationTemplate::RecycleAll();
    TipFlyMgr::ClearAllTipFly();
    CommonObjectMgr::ClearTip();
    PurifyProgressbar::HideAll();
    VFXMgr::Clear();
    if (MapCells::MapGrids().empty()) return;
    CellRows::SQLExecuteNonQuery();  // saves pending changes while the objects they refer to still exist
    MapUnlock::ClearUnlock();
    Purification::ClearPurificationList();
    S().isMapClearing = true;
    for (const auto* lists : {&MapRegistry::EntityMapObjectDic(), &MapRegistry::NoSaveEntityMapObjectDic()}) {
        for (const auto& [id, objects] : *lists) {
            for (MapObject* object : MapRegistry::ObjectList(objects)) MapPlacing::RemoveMapObjectEntity(*object);
        }
    }
    MapLayers::Get().Reset();
    MapCells::ClearCells();
    S().isMapClearing = false;
}

void MapBuild::LeaveMapFor(GameState next)
{
    ClearMap();
    GlobalVariable::SetGameState(next);
}

bool MapBuild::IsMapInitialzeLoading() { return S().isMapInitialzeLoading; }
bool MapBuild::IsMapClearing() { return S().isMapClearing; }
bool MapBuild::IsMapUnplayed() { return S().isMapUnplayed; }
int32_t MapBuild::EffectiveBlocksCount() { return S().effectiveBlocksCount; }

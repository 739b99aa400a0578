#include "game/map/grid/MapRearranging.h"

#include <google/protobuf/text_format.h>
#include <network.pb.h>

#include "engine/core/Dict.h"
#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/map/records/ObjectReport.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

using Things = std::vector<MapObject*>;

// All draggable objects on cured land, column by column. Objects that take part in a merge are left out.
Things Movable()
{
    Things things;
    for (const MapGrid* cell : MapCells::MapGrids()) {
        MapObject* object = cell->Status() == MapGridState::UnlockAndCured ? cell->entity.Get() : nullptr;
        if (!object || object->StaticPos() != cell->point || !object->BasicData().canDrag) continue;
        if (object->currentMergeState == MergeState::CanMerge) things.push_back(object);
    }
    return things;
}

void PutDown(MapObject& object, Point from, ObjectReport& report)
{
    engine::Vec3 place = object.node->WorldPosition();
    std::vector<MapGrid*> room = MapSearch::GetPlacableGrids(from, object.BasicData());
    if (room.empty()) {
        report.AddFloating(TrophyBallMgr::AddTrophyBall(place, object));
        // Not RemoveMapObjectEntity, which also deletes the record of the old cell: another object may stand there by
        // now.
        return MapRegistry::RecycleEntityMapObject(&object);
    }
    MapPlacing::SetMapObjectEntity(room.front()->point, object);
    AnimMgr::PlayMoveAnimation(object, place, object.node->WorldPosition());
    report.Add(object);
}

Point FirstFreeCell()
{
    std::vector<Point> free = MapCells::GetEnptyPlotList();
    return free.empty() ? Point::zero : free.front();
}

// The last object that the log has for each cell; empty if the log cannot be used.
std::vector<MapObjectGameData> ReadLog(const std::string& log)
{
    size_t begin = log.find("add_object");
    if (begin == log.npos) return {};
    GameProto::Update_object_event all;  // the log may hold several messages; the parser merges them into this one
    if (!google::protobuf::TextFormat::MergeFromString(log.substr(begin), &all)) return {};
    engine::Dict<Point, MapObjectGameData> things;
    for (const GameProto::Add_object_info& info : all.add_object()) {
        Point cell(int32_t(info.coord().x()), int32_t(info.coord().y()));
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(int32_t(info.object().id()));
        if (!row || row->detachGrid || !MapCells::IsInBouds(cell)) return {};
        things[cell] = DataConvert::ConverServeMapObjectData(info.object(), cell.x, cell.y);
    }
    std::vector<MapObjectGameData> records;
    for (auto& [cell, record] : things) records.push_back(std::move(record));
    return records;
}

bool HasRoom(const MapObjectGameData& record)
{
    const MapObjectData& row = *TableDataMgr::GetSingleMapObjectData(record.id);
    std::vector<MapGrid*> room = MapSearch::GetPlacableGrids({record.x, record.y}, row);
    return !room.empty() && room.front()->point == Point(record.x, record.y);
}

}  // namespace

void MapRearranging::SortOutAllGrid()
{
    Things things = Movable();
    std::erase_if(things, [](MapObject* one) { return one->ObjectType() == MapObject::SleepBuilding_ObjectType; });
    std::ranges::stable_sort(things, {}, &MapObject::Id);
    ObjectReport report;
    for (MapObject* object : things) {
        report.Remove(*object);
        MapPlacing::TakeOutMapObjectEntity(*object);
    }
    Point from;
    int32_t kind = 0;
    for (MapObject* object : things) {
        if (std::exchange(kind, object->Id()) != object->Id()) from = FirstFreeCell();
        PutDown(*object, from, report);
    }
    report.Send(GameProto::OBJECT_ACT_TYPE_MOVE);
}

bool MapRearranging::RestorePlayerDataByServerUpdataMapobjectLog(const std::string& log)
{
    std::vector<MapObjectGameData> records = ReadLog(log);
    if (records.empty()) {
        Debug::LogError("The log of the island's things cannot be read");
        return false;
    }
    ObjectReport report;
    for (MapObject* object : Movable()) {
        report.Remove(*object);
        MapPlacing::RemoveMapObjectEntity(*object);
    }
    for (MapObjectGameData& record : records) {
        Point cell(record.x, record.y);
        if (HasRoom(record)) {
            MapObject* object = MapPlacing::AddMapObjectOnGrid(cell, record.id);
            object->InitializeGameData(record, false);
            report.Add(*object);
        } else {
            MapObjectGameData ball{.id = TrophyBallMgr::GetTrophyBallID(record.id), .x = cell.x, .y = cell.y};
            ball.object_list.push_back(std::move(record));
            report.AddFloating(TrophyBallMgr::AddTrophyBallEntity(MapCells::GetWorldPosByPoint(cell), std::move(ball)));
        }
    }
    report.Send(GameProto::OBJECT_ACT_TYPE_NIL);
    return true;
}

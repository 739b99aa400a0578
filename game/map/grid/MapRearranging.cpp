#include "game/map/grid/MapRearranging.h"

#include <google/protobuf/text_format.h>
#include <network.pb.h>

#include <regex>

#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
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

// A copied log may have lost its blanks. The parser needs one between a value and the next name. Texts in quotation
// marks stay as they are. One value ends in a small letter, MAP_OBJECT_STATUS_NORMAl.
std::string RestoreBlanks(const std::string& log)
{
    static const std::regex value(R"("(?:[^"\\]|\\.)*"|MAP_OBJECT_STATUS_NORMAl|[0-9A-Z](?=[a-z]))");
    return std::regex_replace(log, value, "$& ");
}

// Whether all objects are known, stand on cells and lie on the map.
bool CanStand(const GameProto::Update_object_event& things)
{
    return things.add_object_size() > 0 &&
           std::ranges::all_of(things.add_object(), [](const GameProto::Add_object_info& info) {
               const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(int32_t(info.object().id()));
               return row && !row->detachGrid &&
                      MapCells::IsInBouds({int32_t(info.coord().x()), int32_t(info.coord().y())});
           });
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
        if (object->Id() != kind) from = FirstFreeCell();
        kind = object->Id();
        PutDown(*object, from, report);
    }
    report.Send(GameProto::OBJECT_ACT_TYPE_MOVE);
}

bool MapRearranging::RestorePlayerDataByServerUpdataMapobjectLog(const std::string& log)
{
    // The log may hold several messages; the parser merges them into this one.
    GameProto::Update_object_event all;
    const size_t begin = log.find("add_object");
    bool isRead =
        begin != log.npos && google::protobuf::TextFormat::MergeFromString(RestoreBlanks(log.substr(begin)), &all);
    if (!isRead || !CanStand(all)) {
        Debug::LogError("The log of the island's things cannot be read");
        return false;
    }
    ObjectReport report;
    for (MapObject* object : Movable()) {
        report.Remove(*object);
        MapPlacing::RemoveMapObjectEntity(*object);
    }
    report.Send(GameProto::OBJECT_ACT_TYPE_DELETE);
    // What else the log reports, such as objects that were removed, is not repeated.
    GameProto::Update_object_event restored;
    restored.mutable_add_object()->Swap(all.mutable_add_object());
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_OBJECT, &restored);
    return true;
}

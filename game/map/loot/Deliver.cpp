#include "game/map/loot/Deliver.h"

#include "game/map/grid/MapPlacing.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/tables/TableDataMgr.h"

Delivered Deliver(const std::vector<int32_t>& ids, engine::Vec3 place, MapSearch::Near near)
{
    Delivered all;
    std::vector<int32_t> withoutRoom;
    for (int32_t id : ids) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
        if (!row) continue;
        MapPlacing::Dropped dropped = MapPlacing::OutPutOneMapObject(place, *row, 0, {}, near);
        if (dropped.onGrid) all.onCells.push_back(dropped.onGrid);
        if (dropped.noRoom) withoutRoom.push_back(id);
    }
    if (!withoutRoom.empty()) all.ball = TrophyBallMgr::AddTrophyBall(place, withoutRoom);
    return all;
}

Delivered Deliver(const std::vector<int32_t>& ids, engine::Vec3 place, ObjectReport& report, MapSearch::Near near)
{
    Delivered all = Deliver(ids, place, near);
    for (const MapObject* object : all.onCells) report.Add(*object);
    report.AddFloating(all.ball);
    return all;
}

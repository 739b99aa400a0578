#include "game/devtools/console/DeviceCommand.h"

#include <network.pb.h>

#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

namespace {

// Shows the result at once: the hidden screen of the chapter plays no final animation.
void End(ChapterState result)
{
    ChapterModel::SetChapterStatus(result);
    UIMgr::SetActive(UIDef::ChapterSceneUI, false, false);
    ChapterModel::ChapterSceneInChapterBilling();
}

}  // namespace

bool DeviceCommand::AddItem(int32_t id)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    if (!row) return Debug::LogErrorFormat("There is no map object with the id {0}", id), false;
    if (row->detachGrid) return AddBiological(id);
    Point middle = MapMgr::GetPointByWorldPos(CameraGestureMgr::Instance()->CameraPosition());
    std::vector<MapGrid*> place = MapMgr::GetPlacableGrids(middle, *row);
    if (place.empty()) return Debug::Log("没有位置可以放"), false;
    Debug::Log("有位置放！");
    MapObject* object = MapMgr::AddMapObjectOnGrid(place.front()->point, id);
    if (!object) return false;
    ObjectReport report;
    report.Add(*object);
    report.Send(GameProto::OBJECT_ACT_TYPE_ADD);
    return true;
}

bool DeviceCommand::AddBiological(int32_t id)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    bool isMonster = row && row->detachGrid && Handbook(row->illustration) == Handbook::Monster;
    if (!isMonster) return Debug::LogErrorFormat("{0} is no monster", id), false;
    MapMgr::OutPutOneMapObject(CameraGestureMgr::Instance()->CameraPosition(), *row);
    return true;
}

void DeviceCommand::ChapterWin()
{
    if (!InChapter() || !ChapterModel::IsRunning()) return Debug::LogError("There is no chapter to be won");
    Debug::Log("普通成功");
    End(ChapterState::ChapterSuccess);
}

void DeviceCommand::ChapterFailed()
{
    if (!InChapter() || !ChapterModel::IsRunning()) return Debug::LogError("There is no chapter to be lost");
    Debug::Log("普通失败");
    End(ChapterState::ChapterFailed);
}

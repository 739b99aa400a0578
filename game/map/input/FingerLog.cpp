#include "game/map/input/FingerLog.h"

#include "engine/input/Input.h"
#include "engine/Names.h"
#include "game/map/grid/MapCells.h"
#include "game/map/input/CameraGestureMgr.h"

void FingerLog::GuideLogFinger(GuideLog_FingerType finger, GuideLog_TargetType target, int32_t objectId)
{
    const CameraGestureMgr* camera = CameraGestureMgr::Instance();
    if (!camera || GuideLogUpLoad::IsStop()) return;
    Vec2 place = engine::Input::PointerPlace();
    Point cell = MapCells::GetPointByWorldPos(camera->gameCamera->ScreenToWorld(place));
    GuideLogUpLoad::GuideLogFinger(finger, target, objectId, place, Format("[{0},{1}]", cell.x, cell.y));
}

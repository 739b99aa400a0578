#include "game/map/input/DoubleClickMgr.h"

#include "engine/input/Input.h"
#include "engine/Names.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/FingerLog.h"
#include "game/map/input/TapResponse.h"

namespace {

struct State {
    Ref<MapObject> currentClickObject;
    double firstTap = 0;
};
PerGame<State> S;

}  // namespace

void DoubleClickMgr::EndTap() { S().firstTap = Time::GameTime(); }

void DoubleClickMgr::DoubleClick(MapObject& target)
{
    State& s = S();
    bool isSecond = s.currentClickObject.Get() == &target && Time::GameTime() - s.firstTap < engine::Input::doubleClick;
    // A third touch counts as the first of a new pair.
    s.currentClickObject = isSecond ? nullptr : &target;
    s.firstTap = Time::GameTime();
    if (!isSecond) return;
    FingerLog::GuideLogFinger(GuideLog_FingerType::DoubleTap, GuideLog_TargetType::MapObject, target.Id());
    TapResponse::DoubleClick(target);
}

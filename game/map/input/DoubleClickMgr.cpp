#include "game/map/input/DoubleClickMgr.h"

#include "engine/Names.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/FingerLog.h"
#include "game/map/input/TapResponse.h"

namespace {

constexpr double intervalTime = 0.3 + Time::nearly;  // seconds; exactly 0.3 still count

struct State {
    Ref<MapObject> currentClickObject;
    double firstPress = 0;
};
PerGame<State> S;

}  // namespace

void DoubleClickMgr::DoubleClick(MapObject& target)
{
    State& s = S();
    bool isSecond = s.currentClickObject.Get() == &target && Time::GameTime() - s.firstPress <= intervalTime;
    // A third touch counts as the first of a new pair.
    s.currentClickObject = isSecond ? nullptr : &target;
    s.firstPress = Time::GameTime();
    if (!isSecond) return;
    FingerLog::GuideLogFinger(GuideLog_FingerType::DoubleTap, GuideLog_TargetType::MapObject, target.Id());
    TapResponse::DoubleClick(target);
}

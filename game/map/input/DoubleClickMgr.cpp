#include "game/map/input/DoubleClickMgr.h"

#include "engine/Names.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/FingerLog.h"
#include "game/map/input/TapResponse.h"

namespace {

constexpr double intervalTime = 0.3 + Time::nearly;

struct State {
    Ref<MapObject> currentClickObject;
    double firstPress = 0;
};
PerGame<State> S;

}  // namespace

void DoubleClickMgr::DoubleClick(MapObject& tagert)
{
    State& s = S();
    bool isSecond = s.currentClickObject.Get() == &tagert && Time::GameTime() - s.firstPress <= intervalTime;
    // A third touch begins anew.
    s.currentClickObject = isSecond ? nullptr : &tagert;
    s.firstPress = Time::GameTime();
    if (!isSecond) return;
    FingerLog::GuideLogFinger(GuideLog_FingerType::DoubleTap, GuideLog_TargetType::MapObject, tagert.Id());
    TapResponse::DoubleClick(tagert);
}

#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Math.h"

enum class GuideLog_FingerType { DoubleTap = 101, Tap, DragStart, DragEnd, Zoom_Out, Down, Up, LongTap };
enum class GuideLog_MapObjectType {
    Nil,
    Merge = 201,
    Collect,
    Derivative,
    Tap,
    TapOutput,
    Survival,
    Add,
    Delete,
    Update,
    Move,
    Plunder,
};
enum class GuideLog_TargetType { Nil, UI, Map, MapObject };

// What some of the new players do on their first levels: touches, things on the map, steps of the tutorial, errors. A
// line each, of thirteen fields. It is kept in the player's folder and never leaves this machine.
class GuideLogUpLoad {
public:
    static bool IsStop();  // nothing is written of this player
    static void GuideLogFinger(GuideLog_FingerType finger, GuideLog_TargetType target, int32_t objectId,
                               engine::Vec2 place, const std::string& cell);
    static void GuideLogMapObjectEvent(GuideLog_MapObjectType what, const std::string& objectId);
    static void GuideLogGuideEvent(const std::string& guideId);
    static void ErrorLogGuideEvent(const std::string& errorMessage);
    static void SaveFile();  // with each full save and each new level

    static GuideLog_MapObjectType GetMapObjectType(int32_t action);  // of a report to the server
};

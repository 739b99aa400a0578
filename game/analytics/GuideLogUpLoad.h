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

// Logs what some new players do on their first levels: touches, changes of map objects, steps of the tutorial, errors.
// Each entry is a line of thirteen fields. SaveFile uploads the log, if the game knows an address for logs. Otherwise
// the log stays in the player's folder.
class GuideLogUpLoad {
public:
    static bool IsStop();  // whether nothing is logged for this player
    static void GuideLogFinger(GuideLog_FingerType finger, GuideLog_TargetType target, int32_t objectId,
                               engine::Vec2 place, const std::string& cell);
    static void GuideLogMapObjectEvent(GuideLog_MapObjectType what, const std::string& objectId);
    static void GuideLogGuideEvent(const std::string& guideId);
    static void ErrorLogGuideEvent(const std::string& errorMessage);
    // Called at each pause, end and lost connection, and at each new level. Does nothing during an upload.
    static void SaveFile();

    static void SetChapter(int32_t index);  // the number of the map in play, for the entries

    static GuideLog_MapObjectType GetMapObjectType(int32_t action);  // action: a GameProto::OBJECT_ACT_TYPE_...
};

#pragma once
#include <vector>

class MapObject;

// Keeps loot balls apart. Many come out at one place; each floats on to where it can be seen and tapped.
class TrophyBallSpacing {
public:
    static std::vector<MapObject*> AllTrophyBallList();  // in the order in which they came onto the map

    // For a ball that is new on the map or was let go. Without other balls around it stays.
    static void AdjustTrophyBallPosition(MapObject& ball);
};

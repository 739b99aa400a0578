#pragma once
#include <vector>

class MapObject;

// Keeps loot balls apart. Many appear at the same place, and each moves on to where it can be seen and tapped.
class TrophyBallSpacing {
public:
    static std::vector<MapObject*> AllTrophyBallList();  // in the order in which they came onto the map

    // Moves a ball that is new on the map, or that the player has dragged, to the nearest free place.
    static void AdjustTrophyBallPosition(MapObject& ball);
};

#pragma once
#include <vector>

class MapObject;

// Keeps loot balls apart. Many appear at the same place, and each moves straight away from those that it overlaps.
class TrophyBallSpacing {
public:
    static std::vector<MapObject*> AllTrophyBallList();  // in the order in which they came onto the map

    // Moves a ball that is new on the map, or that the player has dragged, to where it overlaps no other.
    static void AdjustTrophyBallPosition(MapObject& trophyBall);
};

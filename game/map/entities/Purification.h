#pragma once
#include <cstdint>

#include "engine/core/Math.h"
#include "game/map/grid/Point.h"

class MapGrid;

// Who sent an orb: the player's own doing, which is reported when the last orb has landed, or something that works by
// itself. A merge is the player's doing too, but light of it that finds nothing to do counts as the merge's experience.
enum class PurificationPowerSourceType { None, Automatic, Merge };

// The power that cures dead land. It comes out of things as orbs that fly to dead cells; what is too much for one cell
// flies on in smaller orbs, and without dead land it becomes experience.
class Purification {
public:
    // Sends an orb of that kind and so many points off. The point is where it looks for dead land.
    static void CreatPurificationPowerLogic(Point point, engine::Vec3 worldPostion, int32_t id, int32_t powerValue,
                                            PurificationPowerSourceType type = PurificationPowerSourceType::None);

    static bool IsPurifying() { return PurificationCount() > 0; }
    static int32_t PurificationCount();   // orbs of the player's in the air
    static void LetAllArrive();           // at once, before the land is saved or left
    static void ClearPurificationList();  // takes all orbs out of the air

    static MapGrid* FindDeadLandGrid(Point startPoint);  // near ones and little dead ones more often; null without any
};

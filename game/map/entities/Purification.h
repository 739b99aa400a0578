#pragma once
#include <cstdint>

#include "engine/core/Math.h"
#include "game/map/grid/Point.h"

class MapGrid;

// What sent an orb of life power.
enum class PurificationPowerSourceType {
    None,       // the player: cells that are partly cured are reported once the last of these orbs has landed
    Automatic,  // an object that works by itself: cells that are partly cured are reported at once
    Merge,      // as None, but without dead land the experience is reported as that of a merge
};

// Life power cures dead land. It leaves objects as orbs that fly to dead cells; some hit an evil monster instead. What
// a cell does not need flies on in new orbs. Without dead land the power becomes experience, except in festivals.
class Purification {
public:
    // Sends off an orb, the map object `id`, with `powerValue` points. It looks for dead land around `point`.
    static void CreatPurificationPowerLogic(Point point, engine::Vec3 worldPostion, int32_t id, int32_t powerValue,
                                            PurificationPowerSourceType type = PurificationPowerSourceType::None);

    static bool IsPurifying() { return PurificationCount() > 0; }
    static int32_t PurificationCount();   // orbs in the air, without the automatic ones
    static void LetAllArrive();           // ends all flights at once, before the land is saved or left
    static void ClearPurificationList();  // removes all orbs in the air; their power is lost

    // Draws one of the nearest dead cells, more often one that is close or easy to cure. Null when none is left.
    static MapGrid* FindDeadLandGrid(Point startPoint);
};

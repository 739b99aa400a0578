#pragma once
#include <cstdint>

#include "game/map/grid/Point.h"

struct Deed;

// An egg hunt: somewhere on the island stands a box, or on a full island a bottle floats in the sea. What hatches from
// it talks for a while, and then gives its present.
class EasterEggsModel {
public:
    static constexpr int32_t GroundEasterEggsId = 70030, WaterEasterEggsId = 70031;
    static constexpr int32_t Eggs[] = {70032, 70033, 70034};
    static bool IsEasterEggs(int32_t id);

    static void RequestEggAvicityInfo();        // once the island stands
    static void Hear(const Deed& deed);         // the box or the bottle is tapped
    static bool HaveEaseterEggs();              // it is on for this player
    static void SendServerClickEgg(Point egg);  // it has said everything
    static bool IsEggClicked();                 // and the server has not answered yet
    static void SaveWaterEasterEggsPoint();     // the player leaves the island
};

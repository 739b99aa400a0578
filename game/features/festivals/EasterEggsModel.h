#pragma once
#include <cstdint>

#include "game/map/grid/Point.h"

class MapObject;
struct Deed;

// The egg hunt. Somewhere on the island stands a box; when the island is full, a bottle floats in the sea instead. A
// tap brings an egg out of it, which talks for a while and then gives a present.
class EasterEggsModel {
public:
    static constexpr int32_t GroundEasterEggsId = 70030, WaterEasterEggsId = 70031;
    static constexpr int32_t Eggs[] = {70032, 70033, 70034};
    static bool IsEasterEggs(int32_t id);

    static void RequestEggAvicityInfo();  // asks the server whether the hunt is on; call it on a complete island
    static void Hear(const Deed& deed);   // counts taps on the box or the bottle
    static bool HaveEaseterEggs();        // the hunt is on for this player
    static int32_t CurrentLine(const MapObject& egg);  // id of the text that the egg has said last; 0 for none
    // Lets the egg go on to its next text and returns the text's id. After the last text, returns 0 and asks the server
    // for the egg's present.
    static int32_t AdvanceLine(const MapObject& egg);
    static void SendServerClickEgg(Point egg);  // asks for the present of the egg on this cell
    static void SaveWaterEasterEggsPoint();     // stores where the bottle floats, when the player leaves the island
};

#pragma once

// The steps of a full save that write what is on the map.
class IslandSaves {
public:
    // Monsters, what floats, and what stands on cured land, on whatever map is in play. The game never reads these rows
    // back: its makers look there when something of a player's went wrong.
    static void SaveMapObjectData();
    static void SaveBaseCamp();
};

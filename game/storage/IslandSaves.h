#pragma once

// The steps of a full save that write what is on the map.
class IslandSaves {
public:
    static void SaveMapObjectData();  // monsters, what floats, and what stands on cured land
    static void SaveBaseCamp();
};

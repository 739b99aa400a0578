#pragma once

// Two steps of FullSave: they save the map.
class IslandSaves {
public:
    // Writes the dragons, the floating objects and the objects on cured land, on any map. The game never reads these
    // rows. Its makers look there when a player has lost something.
    static void SaveMapObjectData();
    static void SaveBaseCamp();  // updates MapData's record of the island
};

#pragma once

// Two steps of FullSave: they save the map.
class IslandSaves {
public:
    // Writes the dragons, the floating objects and the objects on cured land, on any map. The game never reads these
    // rows. Its developers read them when a player reports a loss.
    static void SaveMapObjectData();
    static void SaveBaseCamp();  // updates MapData's record of the island
};

#pragma once

// All that this device keeps of the player's game, written as a whole. Each feature has its own steps; their order is
// here.
class FullSave {
public:
    // Nothing before the login and while the island is built. A failing step undoes all of it and throws.
    static void Write();
};

#pragma once

// Writes everything that this device stores of the player's game, in one transaction. Calls the save functions of all
// features in a fixed order.
class FullSave {
public:
    // Does nothing before the login and while the island is being built. When one feature fails to save, the whole
    // transaction is rolled back and the exception reaches the caller.
    static void SaveAllData();
};

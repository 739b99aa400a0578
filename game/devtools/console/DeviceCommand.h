#pragma once
#include <cstdint>

// The commands of the developer console, which change a running game.
class DeviceCommand {
public:
    // Adds an object on free cells near the middle of the view. An object that needs no cell is added as a dragon.
    // False when there is no room or no such object.
    static bool AddItem(int32_t id);
    static bool AddBiological(int32_t id);  // adds a dragon, which needs no cell

    // Ends the running chapter.
    static void ChapterWin();
    static void ChapterFailed();
};

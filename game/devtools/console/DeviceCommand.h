#pragma once
#include <cstdint>
#include <string>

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
    static void UnlockAllChapter();  // and shows the list of chapters

    static void GameSpeed(float factor);             // 1 is normal, 0.2 slow enough to study an animation
    static void ShowPanel(const std::string& name);  // with the player's present data
};

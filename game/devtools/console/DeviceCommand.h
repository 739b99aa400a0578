#pragma once
#include <cstdint>
#include <string>

// What makers do to a running game: the commands of their console.
class DeviceCommand {
public:
    // On free cells near the middle of the view, or as a monster; false when there are none, or no such thing.
    static bool AddItem(int32_t id);
    static bool AddBiological(int32_t id);  // a monster, which needs no cell

    // The chapter ends, one way or the other.
    static void ChapterWin();
    static void ChapterFailed();
    static void UnlockAllChapter();  // and shows them; the server's copy of the game has them open, too

    static void GameSpeed(float factor);             // 0.2 to watch an animation, 5 to wait for nothing
    static void ShowPanel(const std::string& name);  // as the player would find it now
};

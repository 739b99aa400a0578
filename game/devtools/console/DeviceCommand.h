#pragma once
#include <cstdint>

// What makers do to a running game: the commands of their console.
class DeviceCommand {
public:
    // On free cells near the middle of the view, or as a monster; false when there are none, or no such thing.
    static bool AddItem(int32_t id);
    static bool AddBiological(int32_t id);  // a monster, which needs no cell

    // The chapter ends, one way or the other.
    static void ChapterWin();
    static void ChapterFailed();
};

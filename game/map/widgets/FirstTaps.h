#pragma once
#include <cstdint>

// The kinds of objects whose tip the player of this device has seen.
class FirstTaps {
public:
    static bool AlreadyClickTip(int32_t tableId);
    static void AddClickTip(int32_t tableId);
};

#pragma once
#include <cstdint>

// Remembers on this device for which kinds of objects the player has seen the tip that invites to tap them.
class FirstTaps {
public:
    static bool AlreadyClickTip(int32_t tableId);
    static void AddClickTip(int32_t tableId);
};

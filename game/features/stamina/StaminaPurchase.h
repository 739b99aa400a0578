#pragma once
#include <cstdint>
#include <functional>

// Action points for gems. Both are booked when the server has agreed, with the numbers that were sent.
class StaminaPurchase {
public:
    static int32_t Price(int32_t points);

    // One purchase at a time. Nothing happens without points to buy, enough gems and a connection.
    static void Buy(int32_t points, std::function<void()> bought = {});
};

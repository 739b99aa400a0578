#pragma once
#include <cstdint>

struct MapUnlockData;

// What is told of players and the land that they open. For high-end areas an advertiser hears of each step too.
class AreaReports {
public:
    static void Looked(int32_t areaId);
    static void PurchaseStarted(int32_t areaId);
    static void Bought(int32_t areaId);  // it was opened without its sign
    static void Opened(const MapUnlockData& area, bool byLevel);
};

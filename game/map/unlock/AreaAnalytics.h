#pragma once
#include <cstdint>

struct MapUnlockData;

// Reports to analytics how players open locked areas. Steps towards high-end areas are also reported to an advertiser.
class AreaAnalytics {
public:
    static void Looked(int32_t areaId);  // the player opened the area's panel
    static void PurchaseStarted(int32_t areaId);
    static void Bought(int32_t areaId);  // the area opens because something was bought or given
    static void Opened(const MapUnlockData& area, bool byLevel);
};

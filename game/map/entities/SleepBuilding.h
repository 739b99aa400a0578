#pragma once
#include <cstdint>
#include <vector>

#include "game/map/records/MapObjectGameData.h"

// Who sleeps in a house, in the order in which they came, and when the next one wakes.
class SleepBuilding {
public:
    void CacheBuildingGameData(const MapObjectGameData& record)
    {
        sleeperList = record.sleeper_List;
        sleepTimeMillisecond = record.sleep_TimeStamp;
    }
    void ClearAllSleeper()
    {
        sleeperList.clear();
        sleepTimeMillisecond = nobody;
    }

    const std::vector<MonsterIDData>& SleeperList() const { return sleeperList; }
    int64_t SleepTimeMillisecond() const { return sleepTimeMillisecond; }  // on the server's clock, or -1

private:
    static constexpr int64_t nobody = -1;

    std::vector<MonsterIDData> sleeperList;
    int64_t sleepTimeMillisecond = nobody;
};

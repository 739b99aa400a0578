#pragma once
#include <cstdint>

// Single numbers from the tables ConstValue and ClientValueData. A missing one reads as 0.
class ConstValueMgr {
public:
    static int32_t MergeExtraAp();      // extra stamina of a dragon that has hatched by merging
    static int32_t SkipSleepExtraAp();  // extra stamina of a dragon that was woken up with gems
    static int32_t ChapterMaxAp();      // the highest price of entering a chapter, in stamina
    static int32_t MostMonsters();      // how many dragons fit on the island

    static int32_t Constant(int32_t id);     // a row of ConstValue
    static int32_t ClientValue(int32_t id);  // a row of ClientValueData
};

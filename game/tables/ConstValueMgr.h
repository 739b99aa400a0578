#pragma once
#include <cstdint>

// Numbers that the tables keep one by one. A missing one is 0.
class ConstValueMgr {
public:
    static int32_t MergeExtraAp();      // action points more for a dragon hatched by merging
    static int32_t SkipSleepExtraAp();  // and for one whose sleep was cut short with gems
    static int32_t ChapterMaxAp();      // the most that entering a chapter costs

    static int32_t Constant(int32_t id);     // a row of ConstValue
    static int32_t ClientValue(int32_t id);  // a row of ClientValueData
};

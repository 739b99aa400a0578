#pragma once
#include <cstdint>

// Those constants of the constant table that rules of several features need. A missing one is logged and 0.
class ConstValueMgr {
public:
    static int32_t MergeExtraAp();      // action points more for a dragon hatched by merging
    static int32_t SkipSleepExtraAp();  // and for one whose sleep was cut short with gems
    static int32_t ChapterMaxAp();      // the most that entering a chapter costs
};

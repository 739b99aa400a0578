#pragma once
#include <cstdint>

// The chapters: timed adventures on islands of their own.
class ChapterModel {
public:
    // The map in play, by which loot balls, wind and shops keep their things apart: 0 for the island, a chapter's own
    // number, or that of the large festival's chapter.
    static int32_t CurrentChapterIndex();
    static void SetCurrentChapterIndex(int32_t index);
};

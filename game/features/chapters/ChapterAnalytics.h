#pragma once
#include <string_view>

// Reports to the statistics how newcomers get through the first chapters, step by step.
class ChapterAnalytics {
public:
    static void ChapterGuideEvent(std::string_view name);  // does nothing once the first five chapters are won
    // Reports longer, until the player has also won chapter 6, or chapter 5 again. {0} in `format` stands for the
    // chapter in play.
    static void ChapterAutoGuideEvent(std::string_view format);
};

#pragma once
#include <string_view>

// How newcomers find through the first chapters, step by step, for those who read the reports.
class ChapterReports {
public:
    static void ChapterAutoGuideEvent(std::string_view format);  // with the chapter in play filled in
    static void ChapterGuideEvent(std::string_view name);        // only until the first chapters are passed
};

#include "game/features/chapters/ChapterAnalytics.h"

#include "engine/core/Format.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/MapMgr.h"

namespace {

bool IsPassed(int32_t chapter, int32_t times = 1)
{
    const auto* record = ChapterModel::ChapterDBDataDict().Find(chapter);
    return record && (*record)->pass_count >= times;
}

bool IsNewcomer()
{
    for (int32_t chapter = 1; chapter <= 5; chapter++) {
        if (!IsPassed(chapter)) return true;
    }
    return false;
}

void Send(std::string_view name) { AnalyticsModel::UserRightEvent(name, name, ""); }

}  // namespace

void ChapterAnalytics::ChapterGuideEvent(std::string_view name)
{
    if (IsNewcomer()) Send(name);
}

void ChapterAnalytics::ChapterAutoGuideEvent(std::string_view format)
{
    bool hasGoneOn = IsPassed(5, 2) || IsPassed(6);
    if (IsNewcomer() || !hasGoneOn) Send(engine::Format(format, MapMgr::CurrentChapterIndex()));
}

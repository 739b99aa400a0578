#include "game/ui/RaidGrades.h"

#include "engine/core/Format.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

namespace {

RaidGrades::SpritePtr Badge(std::string_view name) { return UISpriteAtlasMgr::LoadSprite(name, "Inavde"); }

RaidGrades::PlunderGrade GradeOf(int32_t segment)
{
    constexpr const char* badges[] = {"bronze_segment",  "silver_segment",      "glod_segment", "platinum_segment",
                                      "diamond_segment", "grandmaster_segment", "king_segment"};
    constexpr const char* numerals[] = {"I", "II", "III", "IV", "V"};
    size_t step = size_t(std::max(segment - 1, 0));
    return {segment, Badge(badges[std::min(step / 5, std::size(badges) - 1)]), numerals[step % 5]};
}

}  // namespace

RaidGrades::PlunderGrade RaidGrades::GetPlunderGrade(int32_t score) { return GradeOf(GetDuanIndex(score)); }

RaidGrades::PlunderGrade RaidGrades::GetPlunderNextGrade(int32_t score, int32_t step)
{
    const int32_t reached = GetDuanIndex(score), last = int32_t(TableDataMgr::GetAllRankDatas().size());
    return GradeOf(reached > 0 ? std::clamp(reached + step, 1, last) : 0);
}

int32_t RaidGrades::GetDuanIndex(int32_t score)
{
    int32_t segment = 0;
    for (const RankData* row : TableDataMgr::GetAllRankDatas()) {
        if (score < row->needScore) break;
        segment = row->id;
    }
    return segment;
}

std::array<std::string, 2> RaidGrades::GetRankingString(std::pair<int32_t, int32_t> range)
{
    constexpr int32_t arena = 1, openEnd = 5001;  // the ranking's id, and the first place of the last range
    constexpr int32_t firstTitle = 29500007, lastPlaceText = 29500019, placeText = 29500017;
    auto [first, last] = range;
    int32_t title = firstTitle;  // the next rows have the next texts
    for (const RankRewardData* row : TableDataMgr::GetAllRankRewardDatas()) {
        if (row->rankID != arena) continue;
        if (!row->range.empty() && row->range[0] == first) {
            std::string places = first == last      ? engine::Format("{0}", first)
                                 : first == openEnd ? engine::Format("{0}~{1}", first, L10NMgr::GetText(lastPlaceText))
                                                    : engine::Format("{0}~{1}", first, last);
            return {L10NMgr::GetText(title), L10NMgr::GetText(placeText, places)};
        }
        title++;
    }
    return {};
}

RaidGrades::SpritePtr RaidGrades::GetRankSprite(int32_t place)
{
    return Badge(engine::Format("{0}_place", place >= 1 && place <= 3 ? place : 4));
}

RaidGrades::SpritePtr RaidGrades::GetShieldSprite(double seconds)
{
    const auto& rows = TableDataMgr::GetAllShieldDatas();
    if (rows.size() > 1 && seconds >= rows[1]->time) return Badge("shield_golden");
    return Badge(!rows.empty() && seconds >= rows[0]->time ? "shield_sliver" : "shield_wood");
}

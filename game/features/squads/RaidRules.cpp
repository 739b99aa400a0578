#include "game/features/squads/RaidRules.h"

#include <algorithm>
#include <cmath>

#include "game/core/Debug.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"

int32_t RaidRules::GetStar(float score)
{
    return (score >= STAR_MOUNT_ONE) + (score >= STAR_MOUNT_TWO) + (score >= STAR_MOUNT_THREE);
}

float RaidRules::ScoreOfLiving(int32_t living) { return living > 0 ? 1000 * std::pow(float(living), 0.45f) : 0; }

int32_t RaidRules::RarityToScore(int32_t rarity)
{
    constexpr int32_t scores[] = {0, 2, 4, 8, 16, 12, 20};
    return rarity > 0 && rarity < int32_t(std::size(scores)) ? scores[rarity] : 0;
}

const RankData* RaidRules::GetSingleRankInfoTableDataForScore(int32_t trophies)
{
    const RankData* grade = nullptr;
    for (const RankData* row : TableDataMgr::GetAllRankDatas()) {
        if (grade && row->needScore > trophies) break;
        grade = row;
    }
    if (!grade) Debug::Log("获取对应分数的段位信息Score" + std::to_string(trophies));
    return grade;
}

// The less likely a victory was, the more trophies it brings.
int32_t RaidRules::GetCupNumber(const Side& side)
{
    constexpr float forAttackers[] = {-0.4f, -0.2f, 0, 0.2f}, forDefenders[] = {-0.5f, -0.6f, -0.5f, -0.4f};
    const RankData* grade = GetSingleRankInfoTableDataForScore(side.trophies);
    if (!grade) return 0;
    float chance = 1 / (std::pow(10.f, float(side.others - side.trophies) / 1000) + 1);
    auto stars = size_t(std::clamp(side.stars, 0, 3));
    float weight = 1 + (side.isAttacker ? forAttackers : forDefenders)[stars];
    if (!side.hasWon) return std::min(int32_t(std::ceil(weight * -chance * float(grade->kValue))), 0);
    if (chance == 1) return 2 * side.winnings + 1;  // even a victory that was certain brings a trophy
    float won = weight * (1 - chance) * float(grade->kValue);
    if (side.isAttacker) return int32_t(std::ceil(won)) + 2 * side.winnings;
    return int32_t(side.others < side.trophies ? std::floor(won) : std::ceil(won));
}

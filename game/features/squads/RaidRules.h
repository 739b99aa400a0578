#pragma once
#include <cstdint>

struct RankData;

// The rules by which a raid's score becomes stars, and stars become trophies. The game server settles raids by the same
// rules.
class RaidRules {
public:
    static constexpr float STAR_MOUNT_ONE = 1000, STAR_MOUNT_TWO = 1400, STAR_MOUNT_THREE = 2000;
    static int32_t GetStar(float score);
    static float ScoreOfLiving(int32_t living);  // for a won fight; five living dragons are worth three stars
    // The points for an item of this rarity, 0 for an unknown one. Harvests in a raid have points of their own, see
    // MapObjectData::harvestScore.
    static int32_t RarityToScore(int32_t rarity);

    static const RankData* GetSingleRankInfoTableDataForScore(int32_t trophies);  // null when the table is empty

    // One side of a raid. `trophies` and `others` are its own and its opponent's trophies before the raid.
    struct Side {
        int32_t trophies = 0, others = 0;
        bool isAttacker = true, hasWon = false;
        int32_t stars = 0;     // the result of the raid
        int32_t winnings = 0;  // how many raids this side has won in a row
    };
    static int32_t GetCupNumber(const Side& side);  // how many trophies this side wins; negative for a loss
};

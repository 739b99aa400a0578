#pragma once
#include <cstdint>

struct RankData;

// What a raid is worth: the stars of its score, and the trophies that change hands. The game server settles by the same
// rules.
class RaidRules {
public:
    static constexpr float STAR_MOUNT_ONE = 1000, STAR_MOUNT_TWO = 1400, STAR_MOUNT_THREE = 2000;
    static int32_t GetStar(float score);
    static float ScoreOfLiving(int32_t living);  // of a won fight: all five are worth three stars

    static const RankData* GetSingleRankInfoTableDataForScore(int32_t trophies);  // null without any grades

    // One side of a raid, before it is settled.
    struct Side {
        int32_t trophies = 0, others = 0;
        bool isAttacker = true, hasWon = false;
        int32_t stars = 0;     // the raid's
        int32_t winnings = 0;  // how many it has won in a row
    };
    static int32_t GetCupNumber(const Side& side);  // by how much its trophies change
};

#include "game/ui/RaidGrades.h"

#include "engine/Names.h"
#include "game/tables/RaidRows.h"
#include "tests/TestGame.h"

namespace {

// The 35 grades of the arena begin at 100, 200, 300 trophies and so on.
struct Raids : testing::Test {
    TestGame game;
    Raids()
    {
        for (int32_t id = 1; id <= 35; id++) game.Row<RankData>(id).needScore = id * 100;
    }
};

TEST_F(Raids, TrophiesDecideOnTheBadgeAndItsNumeral)
{
    struct Case {
        int32_t score, segment;
        std::string badge, numeral;
    };
    for (const Case& c : std::vector<Case>{{99, 0, "bronze_segment", "I"},
                                           {100, 1, "bronze_segment", "I"},
                                           {500, 5, "bronze_segment", "V"},
                                           {600, 6, "silver_segment", "I"},
                                           {3000, 30, "grandmaster_segment", "V"},
                                           {9999, 35, "king_segment", "V"}}) {
        RaidGrades::PlunderGrade grade = RaidGrades::GetPlunderGrade(c.score);
        EXPECT_EQ(grade.segment, c.segment);
        EXPECT_EQ(grade.badge->name, c.badge) << c.score;
        EXPECT_EQ(grade.numeral, c.numeral) << c.score;
    }
}

TEST_F(Raids, NoGradeFollowsTheHighest)
{
    for (auto [score, step, segment] :
         std::vector<std::array<int32_t, 3>>{{0, 1, 0}, {100, 1, 2}, {100, 0, 1}, {100, -3, 1}, {3500, 1, 35}}) {
        EXPECT_EQ(RaidGrades::GetPlunderNextGrade(score, step).segment, segment) << score << " and " << step;
    }
}

TEST_F(Raids, RewardsOfTheArenaAreNamedByTheirPlace)
{
    game.Row<RankRewardData>(1) = {.id = 1, .rankID = 2, .range = {1, 1}};
    game.Row<RankRewardData>(2) = {.id = 2, .rankID = 1, .range = {1, 1}};
    game.Row<RankRewardData>(3) = {.id = 3, .rankID = 1, .range = {2, 10}};
    game.Row<RankRewardData>(4) = {.id = 4, .rankID = 1, .range = {5001, 9999}};
    using Words = std::array<std::string, 2>;
    EXPECT_EQ(RaidGrades::GetRankingString({1, 1}), (Words{"冠军", "第1名"}));
    EXPECT_EQ(RaidGrades::GetRankingString({2, 10}), (Words{"亚军", "第2~10名"}));
    EXPECT_EQ(RaidGrades::GetRankingString({5001, 9999}), (Words{"季军", "第5001~末名"}));
    EXPECT_EQ(RaidGrades::GetRankingString({3, 10}), Words{});
}

TEST_F(Raids, LongerShieldsLookDearer)
{
    game.Row<ShieldData>(1).time = 100;
    game.Row<ShieldData>(2).time = 200;
    for (auto [seconds, name] : std::vector<std::pair<double, std::string>>{
             {99, "shield_wood"}, {100, "shield_sliver"}, {200, "shield_golden"}}) {
        EXPECT_EQ(RaidGrades::GetShieldSprite(seconds)->name, name);
    }
}

}  // namespace

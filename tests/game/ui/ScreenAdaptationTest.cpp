#include "engine/desktop/Device.h"
#include "game/ui/ScreenAdaptationUtil.h"
#include "tests/TestGame.h"

TEST(ScreenAdaptation, KeepsPanelsInTheSafePartOfEveryScreen)
{
    using Util = ScreenAdaptationUtil;
    using enum Util::Orientation;
    struct Case {
        Vec2 screen;
        bool isNotch;
        Util::Orientation orientation;
        Vec2 lowerLeft, upperRight;
    };
    const Case cases[] = {
        {{2436, 1125}, true, LandscapeLeft, {66, 11}, {-44, 0}},
        {{2436, 1125}, true, LandscapeRight, {44, 11}, {-66, 0}},
        {{2436, 1125}, false, LandscapeLeft, {}, {}},
        {{1334, 750}, false, LandscapeLeft, {}, {}},
        {{1024, 768}, false, LandscapeLeft, {}, {}},
        {{1280, 1024}, false, LandscapeLeft, {0, 33.35f}, {0, -33.35f}},
        {{3440, 1440}, false, LandscapeLeft, {83.83f, 0}, {-83.83f, 0}},
    };
    for (const Case& one : cases) {
        auto offsets = Util::AdjustUILayoutForNotch(one.screen, one.isNotch, one.orientation);
        ASSERT_TRUE(offsets);
        EXPECT_LT((offsets->lowerLeft - one.lowerLeft).Length(), 0.01f) << one.screen.x << " " << one.isNotch;
        EXPECT_LT((offsets->upperRight - one.upperRight).Length(), 0.01f) << one.screen.x << " " << one.isNotch;
    }
    EXPECT_FALSE(Util::AdjustUILayoutForNotch({1125, 2436}, true, Portrait));

    TestGame game;
    engine::Device::Get().screen = {3440, 1440};
    Templates::Read("panel Wide\n  node edges at=fill class=ScreenAdaptationUtil", "test");
    EXPECT_NEAR(game.Show("Wide")->Find("edges")->area->OffsetMin().x, 83.83f, 0.01f);
}

TEST(ScreenAdaptation, AHighWindowMovesAllThatLiesAtTheTopTogether)
{
    struct {
        const char *panel, *bar, *other;
    } rows[] = {{"ChapterSceneUI", "ChapterSceneUI/goldBar", "ChapterSceneUI/countdownObject"},
                {"MajorFestivalsSceneUI", "MajorFestivalsSceneUI/goldBar", "MajorFestivalsSceneUI/scoreAndExpBar"},
                {"MainUI", "MainUI/goldBar", "secondLevelTip"}};
    for (const auto& row : rows) {
        TestGame game;
        game.Show(row.panel);
        auto gap = [&] { return game.driver->PlaceOf(row.bar).y - game.driver->PlaceOf(row.other).y; };
        engine::Device::Get().screen = {960, 540};
        game.Step(0.1);
        const float usual = gap();
        engine::Device::Get().screen = {960, 1080};  // half of a common screen
        game.Step(0.1);
        EXPECT_NEAR(gap(), usual, 0.1f) << row.other;
    }
}

#include "engine/ui/VeliskSlider.h"

#include "engine/scene/Area.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

class Bars : public testing::Test {
protected:
    VeliskSlider& Make(const std::string& keys)
    {
        Templates::Read("panel Bar\n  bar bar 0 0 210 51 " + keys, "test");
        game.emplace();
        return *game->Show("Bar")->GetWithin<VeliskSlider>();
    }
    // The part of the bar that is filled.
    static float Shown(const VeliskSlider& bar)
    {
        return bar.foreground->node->area->Size().x / bar.foreArea->area->Size().x;
    }
    std::optional<TestGame> game;
};

TEST_F(Bars, TheTimeTypeDecidesHowLongABarMoves)
{
    for (auto [timeType, seconds] : {std::pair{0, 6.0}, {1, 10.0}}) {
        VeliskSlider& bar = Make("isDynamic=true totalTime=10 value=0.4 timeType=" + std::to_string(timeType));
        int ends = 0;
        bar.Event_OnAnimationCompleted.Add([&] { ends++; });
        bar.SetValue(1);
        game->Step(seconds / 2);
        EXPECT_NEAR(Shown(bar), 0.7f, 0.01f);
        bar.Pause();
        game->Step(5);
        bar.Play();
        game->Step(seconds / 2 - 0.1);
        EXPECT_EQ(ends, 0);
        game->Step(0.2);
        EXPECT_EQ(ends, 1);
        EXPECT_EQ(Shown(bar), 1);
    }
}

TEST_F(Bars, ValuesAboveOneCountFullBars)
{
    VeliskSlider& bar = Make("isDynamic=true value=0.8");
    std::vector<int> passed;
    bar.Event_OnValueReachMax.Add([&](float value) { passed.push_back(int(value)); });
    bar.SetValue(2.3f);
    game->Step(2);
    EXPECT_EQ(passed, (std::vector<int>{1, 2}));
    EXPECT_NEAR(Shown(bar), 0.3f, 0.001f);

    bar.isDynamic = false;
    for (auto [value, shown] : {std::pair{1.0f, 1.0f}, {2.0f, 0.0f}, {-0.5f, 0.0f}, {1.25f, 0.25f}}) {
        bar.SetValue(value);
        EXPECT_NEAR(Shown(bar), shown, 0.001f) << value;
    }
}

TEST_F(Bars, AFingerSetsTheValueAndCannotPassTheEnds)
{
    VeliskSlider& bar = Make("isInteraction=true");
    float value = -1;
    bar.Event_OnValueChanged.Add([&](float to) { value = to; });
    Vec2 middle = game->driver->PlaceOf("Bar/bar");
    game->driver->Tap(middle);
    EXPECT_NEAR(value, 0.5f, 0.001f);
    game->driver->Drag(middle, middle + Vec2{300, 0});
    EXPECT_EQ(value, 1);
    EXPECT_EQ(Shown(bar), 1);
    game->driver->Drag(middle, middle - Vec2{300, 0});
    EXPECT_EQ(value, 0);
}

TEST_F(Bars, EasesReachTheirEndsExactly)
{
    for (int type = 0; type <= int(EaseType::EaseInOutCirc); type++) {
        EXPECT_EQ(EaseUtil::EasingMethod(0, 3, 5, 2, EaseType(type)), 3) << type;
        EXPECT_EQ(EaseUtil::EasingMethod(2, 3, 5, 2, EaseType(type)), 8) << type;
    }
    EXPECT_EQ(EaseUtil::EasingMethod(1, 0, 8, 2, EaseType::EaseInQuad), 2);
    EXPECT_EQ(EaseUtil::EasingMethod(1, 0, 8, 2, EaseType::EaseOutCubic), 7);
    EXPECT_EQ(EaseUtil::EasingMethod(1, 3, 5, 2, EaseType(22)), 0);
}

}  // namespace

#include "engine/motion/Tween.h"

#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tweens.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

// Runs frames of 1/100 s, so that times such as 0.25 s end exactly with a frame.
void Pass(double seconds)
{
    for (int i = 0; i < std::lround(seconds * 100); i++) {
        Time::BeginFrame(0.01);
        Tweens::Step();
    }
}

void OneFrame(double seconds)
{
    Time::BeginFrame(seconds);
    Tweens::Step();
}

struct Thing : Owner {
    float value = 0;

    TweenTo<float> To(float end, float seconds)
    {
        return Tweens::Value(this, [this] { return value; }, [this](float v) { value = v; }, end, seconds);
    }
};

struct TweenTest : testing::Test {
    Game game;
    Thing thing;
    std::string calls;

    Tween Noted(Tween tween, const std::string& name = "")
    {
        return tween.OnStart([=, this] { calls += name + "start "; })
            .OnComplete([=, this] { calls += name + "complete "; })
            .OnEnded([=, this] { calls += name + "ended "; });
    }
};

TEST_F(TweenTest, HasTheValueThatItsSettingsGive)
{
    struct Row {
        std::string what;
        std::function<void(TweenTo<float>)> set;
        double seconds;
        float value;
    };
    // Each tween goes from 2 to 10 in half a second.
    const Row rows[] = {
        {"with the default easing", [](auto) {}, 0.25, 8},
        {"linear", [](auto t) { t.Ease(Ease::Linear); }, 0.25, 6},
        {"by a curve", [](auto t) { t.Ease(Curve{{0, 0}, {1, 2}}); }, 0.25, 10},
        {"after its end", [](auto t) { t.Ease(Ease::InBack); }, 0.7, 10},
        {"at the end of its delay", [](auto t) { t.Delay(0.3f).Ease(Ease::Linear); }, 0.3, 2},
        {"halfway, after its delay", [](auto t) { t.Delay(0.3f).Ease(Ease::Linear); }, 0.55, 6},
        {"from a given start", [](auto t) { t.From(0).Ease(Ease::Linear); }, 0.25, 5},
        {"at a given start, before its delay", [](auto t) { t.From(1).Delay(1); }, 0, 1},
        {"in the third pass, from the start again", [](auto t) { t.Loops(-1).Ease(Ease::Linear); }, 1.2, 5.2f},
        {"in the second pass, backwards", [](auto t) { t.Loops(2, Loop::BackAndForth).Ease(Ease::Linear); }, 0.6, 8.4f},
        {"after both passes", [](auto t) { t.Loops(2, Loop::BackAndForth); }, 1.1, 2},
        {"in the third incremental pass", [](auto t) { t.Loops(3, Loop::Incremental).Ease(Ease::Linear); }, 1.2, 21.2f},
    };
    for (const Row& row : rows) {
        Thing one;
        one.value = 2;
        row.set(one.To(10, 0.5f));
        Pass(row.seconds);
        EXPECT_NEAR(one.value, row.value, 1e-4) << row.what;
    }
}

TEST_F(TweenTest, ElapsedCountsFromTheStartOfThePass)
{
    Tween tween = thing.To(1, 0.5f).Loops(-1);
    OneFrame(1.2);
    EXPECT_NEAR(tween.Elapsed(), 0.2f, 1e-6);
    tween.Restart();
    EXPECT_EQ(tween.Elapsed(), 0);
    EXPECT_EQ(thing.value, 0);
}

TEST_F(TweenTest, FirstMovesInTheFrameAfterTheOneThatMadeIt)
{
    Time::BeginFrame(0.5);
    thing.To(10, 1).Ease(Ease::Linear);
    Tweens::Step();
    EXPECT_EQ(thing.value, 0);
    OneFrame(0.5);
    EXPECT_EQ(thing.value, 5);
}

TEST_F(TweenTest, ReadsItsStartWhenItFirstPlays)
{
    thing.To(10, 1).Delay(0.5f).Ease(Ease::Linear);
    thing.value = 8;
    Pass(1);
    EXPECT_NEAR(thing.value, 9, 1e-4);
}

TEST_F(TweenTest, WithASpeedTheDistanceDecidesTheTime)
{
    thing.To(-6, 2).BySpeed().Ease(Ease::Linear);
    Pass(2);
    EXPECT_NEAR(thing.value, -4, 1e-4);
    thing.value = 0;
    Sequence().Append(thing.To(1, 4).BySpeed()).Call([this] { calls += "there"; });
    Pass(3);
    EXPECT_EQ(calls, "there");
}

TEST_F(TweenTest, RoundsWholeNumbersAndEndsExactly)
{
    int32_t small = 10;
    int64_t large = 0;
    const int64_t end = (int64_t(1) << 62) + 1;
    Tweens::Value([&] { return small; }, [&](int32_t v) { small = v; }, 13, 1).Ease(Ease::Linear);
    Tweens::Value([&] { return large; }, [&](int64_t v) { large = v; }, end, 1);
    Pass(0.6);
    EXPECT_EQ(small, 12);
    Pass(0.4);
    EXPECT_EQ(large, end);
}

TEST_F(TweenTest, WithoutATimeItIsOverInTheFirstStep)
{
    Noted(thing.To(5, 0));
    Noted(thing.To(7, -1).Loops(-1));
    EXPECT_EQ(thing.value, 0);
    Pass(0.01);
    EXPECT_EQ(thing.value, 7);
    EXPECT_EQ(calls, "start complete ended start complete ended ");
}

TEST_F(TweenTest, TheOneMadeLaterDecides)
{
    thing.To(10, 0.2f);
    thing.To(-10, 0.1f).Ease(Ease::Linear);
    Pass(0.1);
    EXPECT_EQ(thing.value, -10);
    Pass(0.1);
    EXPECT_EQ(thing.value, 10);
}

TEST_F(TweenTest, ATweenKilledDuringItsDelayChangesNothing)
{
    Tween tween = Noted(thing.To(1, 1).Delay(1));
    Pass(0.5);
    EXPECT_TRUE(Tweens::IsTweening(&thing));
    Tweens::Kill(&thing);
    EXPECT_FALSE(Tweens::IsTweening(&thing));
    EXPECT_FALSE(tween.Running());
    tween.Kill(true);
    tween.Restart();
    Pass(2);
    EXPECT_EQ(calls, "ended ");
    EXPECT_EQ(thing.value, 0);
}

TEST_F(TweenTest, KillingCanCompleteItFirst)
{
    Noted(thing.To(1, 1));
    Tweens::Kill(&thing, true);
    EXPECT_EQ(thing.value, 1);
    EXPECT_EQ(calls, "start complete ended ");
}

TEST_F(TweenTest, TweensInSequencesAreNotFoundByTheirTarget)
{
    Thing other, placed;
    other.To(1, 1);
    Sequence().Append(placed.To(1, 1));
    EXPECT_FALSE(Tweens::IsTweening(&thing));
    EXPECT_FALSE(Tweens::IsTweening(&placed));
    Tweens::Kill(&placed);
    Pass(1);
    EXPECT_EQ(placed.value, 1);
}

TEST_F(TweenTest, PauseAndPauseAllAreIndependent)
{
    Thing second, third;
    Tween byHandle = thing.To(1, 0.5f);
    second.To(1, 0.5f);
    byHandle.Pause();
    Tweens::PauseAll();
    third.To(1, 0.5f);
    Pass(0.5);
    EXPECT_EQ(thing.value + second.value, 0);
    EXPECT_EQ(third.value, 1);
    EXPECT_TRUE(Tweens::IsTweening(&second));
    Tweens::ResumeAll();
    Pass(0.5);
    EXPECT_EQ(thing.value, 0);
    EXPECT_EQ(second.value, 1);
    byHandle.Play();
    Pass(0.5);
    EXPECT_EQ(thing.value, 1);
}

TEST_F(TweenTest, KillAllSparesTweensWithoutEnd)
{
    Thing swaying;
    swaying.To(1, 1).Loops(-1, Loop::BackAndForth);
    thing.To(1, 1);
    Tweens::KillFinite();
    Pass(0.5);
    EXPECT_EQ(thing.value, 0);
    EXPECT_GT(swaying.value, 0);
}

TEST_F(TweenTest, WhileGameTimeStandsStillOnlyRealTimeTweensMove)
{
    Thing real;
    TimeScale::Hold(&thing, 0);
    thing.To(1, 0);
    real.To(1, 0.5f).RealTime();
    Pass(0.5);
    EXPECT_EQ(thing.value, 0);
    EXPECT_EQ(real.value, 1);
}

TEST_F(TweenTest, AnEndedLifeEndsItsTweens)
{
    Thing lasting;
    Noted(thing.To(1, 1));
    Tween both = Noted(Sequence().Append(Noted(thing.To(1, 0.4f), "lost ")).Append(lasting.To(1, 0.4f)), "both ");
    Pass(0.1);
    calls.clear();
    const float value = thing.value;
    thing.CancelAll();
    EXPECT_FALSE(Tweens::IsTweening(&thing));
    Pass(0.7);
    EXPECT_EQ(thing.value, value);
    EXPECT_EQ(lasting.value, 1);
    EXPECT_EQ(calls, "ended lost ended both complete both ended ");

    both = Noted(Sequence().Append(thing.To(2, 1)).Append(lasting.To(2, 1)));
    Pass(0.5);
    calls.clear();
    lasting.CancelAll();
    Pass(0.1);
    EXPECT_TRUE(both.Running());
    thing.CancelAll();
    Pass(0.1);
    EXPECT_EQ(calls, "ended ");

    Tween late = Noted(thing.To(3, 1));
    calls.clear();
    thing.CancelAll();
    late.Kill(true);
    EXPECT_EQ(calls, "ended ") << "a tween was completed although its target was gone";
}

TEST_F(TweenTest, CallbacksMayCreateKillAndRestartTweens)
{
    std::vector<Thing> things(200);
    auto makeMany = [&] {
        for (Thing& one : things) one.To(1, 0.1f);
    };
    Tween self = thing.To(1, 0.1f);
    self.OnStart(makeMany).OnUpdate([&] { self.Kill(true); }).OnComplete([&] {
        self.Kill(true);
        calls += "complete ";
    });
    Pass(0.05);
    EXPECT_EQ(calls, "complete ");
    EXPECT_TRUE(Tweens::IsTweening(&things[199]));

    Thing again;
    int passes = 0;
    Tween restarting = again.To(1, 0.1f);
    restarting.OnComplete([&] {
        if (++passes < 3) restarting.Restart();
    });
    Pass(0.35);
    EXPECT_EQ(passes, 3);
    EXPECT_FALSE(restarting.Running());

    ExpectException("on purpose");
    thing.To(3, 0.1f).OnStart([] { throw std::runtime_error("on purpose"); }).OnUpdate([] { Tweens::KillFinite(); });
    makeMany();
    Pass(0.02);
    EXPECT_FALSE(Tweens::IsTweening(&things[0]));
}

}  // namespace

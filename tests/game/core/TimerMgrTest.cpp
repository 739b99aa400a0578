#include "game/core/TimerMgr.h"

#include "tests/TestGame.h"

TEST(TimerMgr, CallsBackInTheFrameInWhichTheTimeIsUp)
{
    TestGame game;
    int calls = 0;
    int32_t id = TimerMgr::OpenOneTimerWithSecond(2.5f, [&] { calls++; });
    game.Step(2.4);
    EXPECT_TRUE(TimerMgr::IsTimerOpen(id));
    EXPECT_EQ(calls, 0);
    game.Step(0.2);
    EXPECT_FALSE(TimerMgr::IsTimerOpen(id));
    game.Step(3);
    EXPECT_EQ(calls, 1);
}

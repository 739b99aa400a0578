#include "game/core/ThreadUtil.h"

#include <thread>

#include "game/core/RoutineUtil.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

TEST(ThreadUtil, RunsActionsOfOtherThreadsInOrderAndInOneFrame)
{
    std::string order;
    ThreadUtil::QueueActionToMainThread([&] { order += "-"; });
    EXPECT_TRUE(TestLog::Contains("ThreadUtil"));

    TestGame game;
    std::thread([&] {
        ThreadUtil::QueueActionToMainThread([&] {
            order += "a";
            ThreadUtil::QueueActionToMainThread([&] { order += "c"; });
        });
        ThreadUtil::QueueActionToMainThread([&] { order += "b"; });
    }).join();
    EXPECT_EQ(order, "");
    game.Step(1 / 30.0);
    EXPECT_EQ(order, "abc");
}

namespace {

engine::Routine Count(int* steps)
{
    for (int i = 0; i < 3; i++) {
        ++*steps;
        co_await engine::NextFrame();
    }
}

}  // namespace

TEST(RoutineUtil, CallsBackWhenTheRoutineHasEnded)
{
    TestGame game;
    int steps = 0, stepsAtEnd = 0;
    RoutineUtil::DoRoutine(Count(&steps), [&] { stepsAtEnd = steps; });
    game.Step(1 / 30.0);
    game.Step(1 / 30.0);
    EXPECT_EQ(stepsAtEnd, 0);
    game.Step(1 / 30.0);
    EXPECT_EQ(stepsAtEnd, 3);
}

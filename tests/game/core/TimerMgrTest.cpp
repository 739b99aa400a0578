#include "game/core/TimerMgr.h"

#include "engine/core/Time.h"
#include "game/core/Timer.h"
#include "game/core/TimeUtil.h"
#include "game/net/NetAPI.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

namespace {

// 2024-03-05 12:00:00 UTC
constexpr int64_t noon = 1709640000000;

void SetServerClock(int64_t milliseconds) { NetAPI::TakeServerTime(std::to_string(milliseconds)); }

}  // namespace

TEST(TimerMgr, ATimerWithAnEndlessDurationDoesNotEndAtOnce)
{
    TestGame game;
    int32_t id = TimerMgr::OpenOneTimerWithSecond(float(std::numeric_limits<int64_t>::max()), [] { FAIL(); });
    game.Step(1);
    EXPECT_TRUE(TimerMgr::IsTimerOpen(id));
}

TEST(TimerMgr, CallsBackOnceInTheFrameInWhichTheTimeIsUp)
{
    TestGame game;
    int calls = 0;
    int32_t id = TimerMgr::OpenOneTimerWithSecond(2.5f, [&] { calls++; });
    int32_t looping = TimerMgr::OpenOneTimerWithSecond(1, [&] { calls += 100; }, true);
    game.Step(2.4);
    EXPECT_TRUE(TimerMgr::IsTimerOpen(id));
    EXPECT_EQ(calls, 0);
    game.Step(0.2);
    EXPECT_FALSE(TimerMgr::IsTimerOpen(id));
    game.Step(3);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(TimerMgr::IsTimerOpen(looping));
}

TEST(TimerMgr, CallbacksMayOpenAndCloseTimers)
{
    TestGame game;
    std::string order;
    int32_t second = 0;
    TimerMgr::OpenOneTimerWithMillisecond(100, [&] {
        order += "a";
        TimerMgr::CloseOneTimer(second);  // too late: the second timer has ended in the same frame
        TimerMgr::OpenOneTimerWithMillisecond(1, [&] { order += "d"; });
    });
    second = TimerMgr::OpenOneTimerWithMillisecond(90, [&] {
        order += "b";
        throw std::runtime_error("a timer's fault");
    });
    TimerMgr::OpenOneTimerWithMillisecond(80, [&] { order += "c"; });
    ExpectException("a timer's fault");
    game.Step(0.1);
    EXPECT_EQ(order, "abc");
    game.Step(0.1);
    EXPECT_EQ(order, "abcd");

    TimerMgr::ClearAllTimer();
    TimerMgr::OpenOneTimerWithMillisecond(10, [&] {
        order += "e";
        TimerMgr::ClearAllTimer();
    });
    int32_t last = TimerMgr::OpenOneTimerWithMillisecond(10, [&] { order += "f"; });
    game.Step(0.1);
    EXPECT_EQ(order, "abcde");
    EXPECT_GT(TimerMgr::OpenOneTimerWithMillisecond(10, {}), last);
}

TEST(TimerMgr, APauseKeepsTheTimeLeftOfEachTimer)
{
    TestGame game;
    game.Step(1);
    int calls = 0;
    int32_t id = TimerMgr::OpenOneTimerWithSecond(5, [&] { calls++; });
    for (int callers : {1, 2}) {
        for (int i = 0; i < callers; i++) TimerMgr::Pause();
        for (int i = 0; i < callers; i++) {
            game.Step(10);
            EXPECT_EQ(calls, 0);
            EXPECT_NEAR(TimerMgr::GetRemainTimeToFloat(id), 5, 0.1);
            TimerMgr::Resume();
        }
    }
    game.Step(4.8);
    EXPECT_EQ(calls, 0);
    game.Step(0.4);
    EXPECT_EQ(calls, 1);
}

TEST(TimerMgr, OnlyTimersThatFollowTheGameStandStillWithIt)
{
    TestGame game;
    int32_t job = TimerMgr::OpenOneTimerWithSecond(5, {}), festival = TimerMgr::OpenOneTimerWithSecond(5, {});
    TimerMgr::FollowGame(job);
    uint32_t standstill = engine::TimeScale::Hold(nullptr, 0);
    game.Step(10);
    EXPECT_NEAR(TimerMgr::GetRemainTimeToFloat(job), 5, 0.1);
    EXPECT_FALSE(TimerMgr::IsTimerOpen(festival));
    engine::TimeScale::Release(standstill);
    game.Step(5.1);
    EXPECT_FALSE(TimerMgr::IsTimerOpen(job));
}

TEST(TimerMgr, TimersFollowTheServersClock)
{
    TestGame game;
    SetServerClock(noon);
    EXPECT_EQ(TimerMgr::GetSeconds(), noon / 1000);
    int32_t id = TimerMgr::OpenOneTimerWithSecond(10, {});
    SetServerClock(noon - 3000);
    EXPECT_EQ(TimerMgr::GetRemainTimeToLong(id), 13000);
    SetServerClock(noon + 10000);
    game.Step(0.01);
    EXPECT_FALSE(TimerMgr::IsTimerOpen(id));
    for (const char* impossible : {"tomorrow", "0", "987654", "9223372036854775807"}) {
        NetAPI::TakeServerTime(impossible);
        EXPECT_EQ(TimerMgr::GetMillisecond() / 1000, noon / 1000 + 10) << impossible;
    }

    std::string over;
    for (bool onServerClock : {false, true}) {
        Timer::AddDelayFunc(5, [&, onServerClock] { over += onServerClock ? "server's" : "own"; }, onServerClock);
    }
    SetServerClock(noon + 20000);
    game.Step(0.01);
    EXPECT_EQ(over, "server's");
}

TEST(TimerMgr, DelayedActionsRunInTheirOrderAndNeverInTheFrameThatAddsThem)
{
    TestGame game;
    std::string order;
    DelayAction removed;
    Timer::AddDelayFunc(0.5f, [&] {
        order += "a";
        Timer::Remove(removed);
        Timer::AddDelayFunc(0, [&] { order += "c"; });
    });
    removed = Timer::AddDelayFunc(0.5f, [&] { order += "-"; });
    Timer::AddDelayFunc(0.5f, [&] { order += "b"; });
    Timer::Remove(Timer::AddDelayFunc(0.1f, [&] { order += "-"; }));
    TimerMgr::Pause();  // does not hold back delayed actions
    game.Step(0.49);
    EXPECT_EQ(order, "");
    game.Step(1 / 30.0);
    EXPECT_EQ(order, "ab");
    game.Step(1 / 30.0);
    EXPECT_EQ(order, "abc");
}

TEST(TimeUtil, WritesSecondsAsClockAndAsCountdown)
{
    struct Case {
        int32_t seconds;
        std::string clock, trimmed, countdown;
    };
    const std::vector<Case> cases{
        {0, "00:00:00", "00:00", "00s"},
        {42, "00:00:42", "00:42", "42s"},
        {60, "00:01:00", "01:00", "01m00s"},
        {3599, "00:59:59", "59:59", "59m59s"},
        {3725, "01:02:05", "01:02:05", "01h02m05s"},
        {360000, "100:00:00", "100:00:00", "100h00m00s"},
        {-5, "00:00:-05", "00:-05", "-05s"},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(TimeUtil::ConvertSecondsToDateTimeString(c.seconds), c.clock);
        EXPECT_EQ(TimeUtil::ConvertSecondsToDateTimeString(c.seconds, true), c.trimmed);
        EXPECT_EQ(TimeUtil::ConvertSecondsToCountDown(c.seconds), c.countdown);
    }
}

TEST(TimeUtil, DaysEndByTheServersClockInTheDevicesZone)
{
    TestGame game;
    engine::Time::SetLocal(0, 8 * 60);
    SetServerClock(noon + 4 * 3600'000 - 60'000);  // 23:59:00 in the device's time zone
    engine::Date end = TimeUtil::GetTodayEndTime();
    EXPECT_EQ(engine::FormatDate("yyyy-MM-dd HH:mm:ss", engine::MillisecondsOf(end)), "2024-03-05 23:59:59");
    EXPECT_EQ(TimeUtil::GetTodayRemainingTime(end), 59);
    EXPECT_FALSE(TimeUtil::IsNewDay(TimerMgr::GetDateTime()));
    EXPECT_TRUE(TimeUtil::IsNewDay(TimerMgr::GetDateTime(TimerMgr::GetSeconds() - 1)));
    EXPECT_EQ(TimerMgr::GetTime(TimerMgr::GetDateTime(TimerMgr::GetSeconds())), TimerMgr::GetSeconds());
    EXPECT_EQ(TimerMgr::GetServerDateTime().hour, 15);
}

#include "engine/core/Time.h"

#include "engine/core/Game.h"

using namespace engine;

namespace {

struct TimeTest : testing::Test {
    Game game;
    Owner war, overlay;
};

}  // namespace

TEST_F(TimeTest, ASecondOfFramesIsASecondOnEveryClock)
{
    Time::SetLocal(1'000'000, 120);
    TimeScale::Hold(&war, 0.3f);
    for (int second = 1; second <= 100; second++) {
        int64_t last = 0;
        for (int frame = 1; frame <= 30; frame++) {
            int64_t end = (frame * 1000 + 15) / 30;
            Time::BeginFrame(double(end - last) / 1000);
            last = end;
        }
        ASSERT_EQ(Time::Milliseconds(), second * 1000);
        ASSERT_EQ(Time::LocalMilliseconds(), 1'000'000 + second * 1000);
        ASSERT_EQ(Time::RealTime(), second);
        ASSERT_NEAR(Time::GameTime(), second * 0.3, 1e-5);
    }
    EXPECT_EQ(Time::FrameCount(), 3000);
    EXPECT_EQ(Time::ZoneMinutes(), 120);
    EXPECT_FLOAT_EQ(Time::RealDelta(), 0.033f);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.033f * 0.3f);
}

TEST_F(TimeTest, TheZoneIsThatOfTheDeviceAlsoAfterAJourney)
{
    Game();  // its end also ends the clock and time zone that each test is given
    const std::optional<std::string> before = getenv("TZ") ? std::optional(getenv("TZ")) : std::nullopt;
    for (auto [zone, minutes] : {std::pair("HOME-8", 480), std::pair("AWAY5", -300)}) {
        setenv("TZ", zone, 1);
        EXPECT_EQ(Time::ZoneMinutes(), minutes);
    }
    before ? setenv("TZ", before->c_str(), 1) : unsetenv("TZ");
}

TEST_F(TimeTest, SeveralScalesAreMultiplied)
{
    TimeScale::Hold(&war, 2);
    uint32_t hold = TimeScale::Hold(&overlay, 0);
    EXPECT_EQ(TimeScale::Now(), 0);
    TimeScale::Release(hold);
    EXPECT_EQ(TimeScale::Now(), 2);
    TimeScale::Hold(&overlay, 3);
    EXPECT_EQ(TimeScale::Now(), 6);
    overlay.CancelAll();
    EXPECT_EQ(TimeScale::Now(), 2);
}

TEST_F(TimeTest, GivenFrameLengthsCountInFullUnlessACaptureRateIsSet)
{
    Time::BeginFrame(5);
    EXPECT_EQ(Time::GameTime(), 5);
    Time::CaptureRate(25);
    Time::BeginFrame(0.3);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.04f);
    EXPECT_FLOAT_EQ(Time::RealDelta(), 0.3f);
    Time::CaptureRate(0);
    Time::BeginFrame(0.3);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.3f);
}

#include "engine/core/Routine.h"

#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

// Runs those steps of the engine's frame that concern routines.
struct RoutineTest : testing::Test {
    Game game;
    Owner owner;
    std::string seen;

    static void Frame(double seconds = 1.0 / 30)
    {
        Time::BeginFrame(seconds);
        Routines::Step();
        Routines::StepEndOfFrame();
    }
    static void Frames(int count)
    {
        for (int i = 0; i < count; i++) Frame();
    }
};

Routine Note(std::string& seen, char what)
{
    seen += what;
    co_return;
}

Routine Steps(std::string& seen)
{
    seen += 'a';
    co_await NextFrame();
    seen += 'b';
    co_await EndOfFrame();
    seen += 'c';
    co_await NextFrame();
    seen += 'd';
}

Routine AfterSeconds(std::string& seen, double seconds)
{
    co_await Seconds(seconds);
    seen += 'g';
}

Routine AfterRealSeconds(std::string& seen, double seconds)
{
    co_await RealSeconds(seconds);
    seen += 'r';
}

Routine Outer(std::string& seen)
{
    co_await Note(seen, '1');
    co_await Steps(seen);
    seen += '2';
    co_await NextFrame();
    seen += '3';
}

Routine Fail(bool late)
{
    if (late) co_await NextFrame();
    throw std::runtime_error("no such dragon");
}

Routine Catches(std::string& seen)
{
    bool caught = false;
    try {
        co_await Fail(true);
    } catch (const std::runtime_error& e) {
        seen += e.what();
        caught = true;
    }
    if (caught) co_await Fail(false);
    seen += " never";
}

Routine AsksThreeTimes(std::string& seen, std::shared_ptr<int> asked)
{
    co_await Until([asked] { return ++*asked == 3; });
    seen += 'u';
}

// Notes a ~ when the local variables of its routine are destroyed.
struct NotesItsEnd {
    std::string* seen;
    ~NotesItsEnd() { *seen += '~'; }
};

Routine OutlivesOwner(std::string& seen, std::unique_ptr<Owner>& owner)
{
    NotesItsEnd local{&seen};
    co_await NextFrame();
    owner.reset();
    seen += 'x';
    co_await Note(seen, 'y');
    seen += 'z';
}

}  // namespace

TEST_F(RoutineTest, TakesOneStepAFrameAndBeginsAtOnce)
{
    owner.Run(Steps(seen));
    EXPECT_EQ(seen, "a");
    Time::BeginFrame(0.1);
    Routines::Step();
    EXPECT_EQ(seen, "ab");
    Routines::Step();
    EXPECT_EQ(seen, "ab");
    Routines::StepEndOfFrame();
    EXPECT_EQ(seen, "abc");
    Frame();
    EXPECT_EQ(seen, "abcd");
    EXPECT_EQ(Routines::Count(), 0u);
}

TEST_F(RoutineTest, StartedWithinAFrameWaitsForTheNext)
{
    Time::BeginFrame(0.1);
    owner.Run(Steps(seen));
    Routines::Step();
    EXPECT_EQ(seen, "a");
}

TEST_F(RoutineTest, WaitsEndWithTheirClock)
{
    Frames(7);
    owner.Run(AfterSeconds(seen, 0.5));
    Frames(14);
    EXPECT_EQ(seen, "");
    Frame();
    EXPECT_EQ(seen, "g");

    TimeScale::Hold(&owner, 0);
    owner.Run(AfterSeconds(seen, 0.1));
    owner.Run(AfterRealSeconds(seen, 0.1));
    Frames(3);
    EXPECT_EQ(seen, "gr");
}

TEST_F(RoutineTest, GoesOnInTheStepInWhichTheInnerOneEnds)
{
    owner.Run(Outer(seen));
    EXPECT_EQ(seen, "1a");
    Frame();
    EXPECT_EQ(seen, "1abc");
    Frame();
    EXPECT_EQ(seen, "1abcd2");
    Frame();
    EXPECT_EQ(seen, "1abcd23");
}

TEST_F(RoutineTest, FailureOfTheInnerOneReachesTheOuterThenTheLog)
{
    ExpectException("no such dragon");
    owner.Run(Catches(seen));
    Frame();
    EXPECT_EQ(seen, "no such dragon");
    EXPECT_EQ(Routines::Count(), 0u);
}

TEST_F(RoutineTest, WaitsUntilItsConditionIsTrue)
{
    auto asked = std::make_shared<int>(0);
    owner.Run(AsksThreeTimes(seen, asked));
    Frames(2);
    EXPECT_EQ(seen, "");
    Frame();
    EXPECT_EQ(seen, "u");
    Frame();
    EXPECT_EQ(*asked, 3);
    EXPECT_EQ(asked.use_count(), 1);  // the ended routine has released the pointer, and only once
}

TEST_F(RoutineTest, EndsAtTheNextWaitAfterItsOwner)
{
    auto other = std::make_unique<Owner>();
    RoutineHandle handle = other->Run(OutlivesOwner(seen, other));
    EXPECT_TRUE(handle.Running());
    Frame();
    EXPECT_EQ(seen, "x~");
    EXPECT_FALSE(handle.Running());
}

TEST_F(RoutineTest, StopsByHandleByOwnerAndWithTheGame)
{
    Owner other;
    owner.Run(AfterSeconds(seen, 0.1)).Stop();
    owner.Run(AfterSeconds(seen, 0.1));
    Routines::StopAll(&owner);
    other.Run(AfterSeconds(seen, 0.1));
    EXPECT_EQ(Routines::Count(), 1u);
    Frames(4);
    EXPECT_EQ(seen, "g");
}

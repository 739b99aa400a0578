#include "engine/core/Event.h"

using namespace engine;

TEST(Event, CallsTheListAsItWasWhenRaised)
{
    Event<> event;
    Owner a, b, d;
    std::string calls;
    EventToken second;
    event.Add(&a, [&] {
        calls += 'A';
        event.Remove(second);
        event.Add(&d, [&] { calls += 'D'; });
    });
    second = event.Add(&b, [&] { calls += 'B'; });
    event.Add([&] { calls += 'C'; });
    event.Raise();
    EXPECT_EQ(calls, "ABC");
}

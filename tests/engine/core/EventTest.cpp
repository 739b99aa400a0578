#include "engine/core/Event.h"

using namespace engine;

namespace {

struct Counter : Owner {
    void Count(int by) { sum += by; }
    void Double(int) { sum *= 2; }
    static void CountAll(int by) { all += by; }

    int sum = 0;
    static inline int all = 0;
};

}  // namespace

TEST(Event, CallsTheListAsItWasWhenRaised)
{
    Event<> event;
    Owner a, b, d;
    std::string calls;
    EventToken second;
    event.Add(&a, [&] {
        calls += 'A';
        if (calls.size() > 1) return;
        event.Remove(second);
        event.Add(&d, [&] { calls += 'D'; });
    });
    second = event.Add(&b, [&] { calls += 'B'; });
    event.Add([&] { calls += 'C'; });
    event.Raise();
    event.Raise();
    EXPECT_EQ(calls, "ABCACD");
}

TEST(Event, SkipsHandlersWhoseOwnerIsGone)
{
    auto event = std::make_unique<Event<>>();
    auto b = std::make_unique<Owner>();
    std::string calls;
    event->Add([&] {
        calls += 'A';
        b.reset();
    });
    event->Add(b.get(), [&] { calls += 'B'; });
    event->Add([&] {
        calls += 'C';
        event.reset();  // a handler may even destroy the event
    });
    event->Add([&] { calls += 'D'; });
    event->Raise();
    EXPECT_EQ(calls, "ACD");
}

TEST(Event, TellsMethodsOfAnOwnerApart)
{
    Event<int> event;
    Counter one, two;
    event.AddOnce(&one, &Counter::Count);
    event.Add(&one, &Counter::Double);
    event.Add(&two, &Counter::Count);
    event.AddOnce(&one, &Counter::Count);  // from now on Count is called after Double
    event.Raise(3);
    EXPECT_EQ(one.sum, 3);
    event.Remove(&one, &Counter::Double);
    event.Raise(3);
    EXPECT_EQ(one.sum, 6);
    EXPECT_EQ(two.sum, 6);
    event.Set(&two, [](int) {});
    event.Raise(3);
    EXPECT_EQ(two.sum, 6);
    EXPECT_FALSE(event.Empty());
    two.CancelAll();
    EXPECT_TRUE(event.Empty());
}

TEST(Event, CallsStaticFunctionsWithAndWithoutOwner)
{
    Event<int> event;
    Counter owner;
    event.Add(&Counter::CountAll);
    event.AddOnce(&Counter::CountAll);
    event.AddOnce(&owner, &Counter::CountAll);
    event.Raise(1);
    EXPECT_EQ(Counter::all, 2);
    event.Remove(&Counter::CountAll);
    event.Raise(1);
    EXPECT_EQ(Counter::all, 3);
    owner.CancelAll();
    event.Raise(1);
    EXPECT_EQ(Counter::all, 3);
}

TEST(Event, ReturnsTheValueOfTheLastHandler)
{
    Event<int(std::string)> event;
    EXPECT_EQ(event.Raise("?"), std::nullopt);
    event.Add([](std::string) { return 1; });
    event.Add([](std::string) { return 2; });
    EXPECT_EQ(event.Raise("?"), 2);
}

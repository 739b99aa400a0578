#include "engine/core/Owner.h"

#include <unordered_map>

#include "engine/core/Event.h"

using namespace engine;

namespace {

struct Dragon : Owner {
    int strength = 5;
};

}  // namespace

TEST(Ref, ReadsAsEmptyOnceTheLifeInWhichItWasTakenHasEnded)
{
    auto dragon = std::make_unique<Dragon>();
    Ref<Dragon> first = dragon.get();
    dragon->CancelAll();
    Ref<Dragon> second = dragon.get();
    EXPECT_FALSE(first);
    EXPECT_THROW(first->strength++, Gone);
    EXPECT_EQ(second->strength, 5);
    dragon.reset();
    Dragon next;  // may get the memory that the first dragon had
    EXPECT_FALSE(second);
}

TEST(Ref, StaysTheSameKeyWhenEmpty)
{
    Dragon dragon;
    std::unordered_map<Ref<Dragon>, int> seen;
    Ref<Dragon> first = &dragon;
    seen[first] = 1;
    dragon.CancelAll();
    seen[&dragon] = 2;
    EXPECT_EQ(seen[first], 1);
    EXPECT_EQ(seen.size(), 2u);
    EXPECT_NE(first, Ref<Dragon>());
}

TEST(Alive, DoesNothingAfterItsOwnersLife)
{
    Dragon dragon;
    int calls = 0;
    auto callback = Alive(&dragon, [&](int by) { calls += by; });
    callback(2);
    dragon.CancelAll();
    callback(3);
    EXPECT_EQ(calls, 2);
}

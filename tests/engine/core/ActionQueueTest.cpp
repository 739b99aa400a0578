#include "engine/core/ActionQueue.h"

#include "engine/core/Game.h"

using namespace engine;

TEST(ActionQueue, AFailureLeavesTheRestForTheNextDrain)
{
    ActionQueue queue;
    std::string seen;
    queue.Post([&] {
        seen += '1';
        queue.Post([&] { seen += '4'; });
    });
    queue.Post([] { throw std::runtime_error("second"); });
    queue.Post([&] { seen += '3'; });
    queue.Post({});
    EXPECT_THROW(queue.Drain(), std::runtime_error);
    EXPECT_EQ(seen, "1");
    queue.Drain();
    EXPECT_EQ(seen, "134");
}

TEST(ActionQueue, TakesPostsFromEveryThreadInTheirOrder)
{
    ActionQueue queue;
    std::vector<int> seen[4];
    std::vector<std::thread> threads;
    for (auto& own : seen) {
        threads.emplace_back([&] {
            for (int i = 0; i < 1000; i++) queue.Post([&own, i] { own.push_back(i); });
        });
    }
    size_t count = 0;
    while (count < 4000) {
        queue.Drain();
        count = 0;
        for (auto& own : seen) count += own.size();
    }
    for (auto& thread : threads) thread.join();
    for (auto& own : seen) EXPECT_TRUE(std::ranges::is_sorted(own));
}

TEST(ActionQueue, AnswersOfAnEndedGameAreDropped)
{
    auto game = std::make_unique<Game>();
    auto poster = ActionQueue::Engine().MakePoster();
    int calls = 0;
    poster.Post([&] { calls++; });
    game.reset();
    game = std::make_unique<Game>();
    poster.Post([&] { calls++; });
    ActionQueue::Engine().Drain();
    EXPECT_EQ(calls, 0);
    ActionQueue::Engine().MakePoster().Post([&] { calls++; });
    ActionQueue::Engine().Drain();
    EXPECT_EQ(calls, 1);
}

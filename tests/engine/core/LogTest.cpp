#include "engine/core/Log.h"

#include "engine/core/Game.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

[[gnu::noinline]] void BuyFromNobody() { (void)std::vector<int>().at(3); }

struct Heard {
    std::string text, stack;
    LogLevel level;
};

struct LogTest : testing::Test {
    Game game;
    std::vector<Heard> heard;

    void Listen()
    {
        Log::SetHook([this](std::string_view text, std::string_view stack, LogLevel level) {
            heard.push_back({std::string(text), std::string(stack), level});
            Log::Warning("heard " + std::string(text));
        });
    }
};

}  // namespace

TEST_F(LogTest, HookHearsEveryLineButItsOwn)
{
    Listen();
    Log::Info("one");
    std::thread([] { Log::Error("two"); }).join();
    ASSERT_EQ(heard.size(), 2u);
    EXPECT_EQ(heard[0].text, "one");
    EXPECT_EQ(heard[0].stack, "");
    EXPECT_EQ(heard[1].text, "two");
    EXPECT_EQ(heard[1].level, LogLevel::Error);
    EXPECT_TRUE(TestLog::Contains("heard two"));
}

TEST_F(LogTest, ExceptionTellsWhatAndWhereItWasThrown)
{
    ExpectException("vector::_M_range_check");
    Listen();
    EXPECT_FALSE(Guard("while buying", BuyFromNobody));
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].level, LogLevel::Exception);
    EXPECT_TRUE(heard[0].text.starts_with("std::out_of_range: ")) << heard[0].text;
    EXPECT_TRUE(heard[0].text.ends_with("(while buying)")) << heard[0].text;
    EXPECT_NE(heard[0].stack.find("BuyFromNobody"), std::string::npos) << heard[0].stack;
}

TEST_F(LogTest, AFailingHookIsLoggedAndEndsWithItsGame)
{
    ExpectException("in the hook");
    int calls = 0;
    {
        auto inner = std::make_unique<Game>();
        Log::SetHook([&](auto...) {
            calls++;
            throw 5;
        });
        Log::Info("one");
    }
    Log::Info("two");
    EXPECT_TRUE(TestLog::Contains("two"));
    EXPECT_EQ(calls, 1);
}

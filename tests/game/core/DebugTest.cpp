#include "game/core/Debug.h"

#include "engine/core/Time.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

namespace {

std::string Written(const std::function<void()>& write)
{
    size_t before = TestLog::Lines().size();
    write();
    return TestLog::Lines().size() > before ? TestLog::Lines().back().text : "";
}

}  // namespace

TEST(Debug, LinesBeginWithTimeDeveloperAndModule)
{
    TestGame game;
    engine::Time::SetLocal(1709622489012 - 8 * 3600'000, 8 * 60);
    const std::string now = "2024-03-05 07:08:09.012 ";
    EXPECT_EQ(Written([] { Debug::Log("text"); }), now + "text");
    EXPECT_EQ(Written([] { Debug::LogErrorFormat("{0} of {1}", 2, 3); }), now + "2 of 3");
    EXPECT_EQ(Written([] { Debug::Log("D", "text"); }), now + "D : text");
    EXPECT_EQ(Written([] { Debug::Log("D", "TimerMgr", "text"); }), now + "D --> TimerMgr : text");
    EXPECT_EQ(Written([] { Debug::Log("", "TimerMgr", "text"); }), now + "TimerMgr : text");
    EXPECT_EQ(Written([] { Debug::Log("text", LogFontSize::Big, "green"); }),
              now + "<size=20><color=green>text</color></size>");
    EXPECT_EQ(Written([] { Debug::Log("core", "TimerMgrError", "text", LogFontSize::General); }),
              now + "core --> TimerMgrError : <color=#ff7f00>text</color>");
    EXPECT_EQ(Written([] { Debug::Log("core", "unknown", "text", LogFontSize::Small); }),
              now + "core --> unknown : <size=5>text</size>");
}

TEST(Debug, WritesNothingWhileSwitchedOff)
{
    {
        TestGame game;
        Debug::SetEnabled(false);
        EXPECT_EQ(Written([] {
                      Debug::LogError("text");
                      Debug::Log("D", "M", "text");
                      Debug::LogException(std::runtime_error("text"));
                  }),
                  "");
    }
    TestGame next;
    EXPECT_TRUE(Debug::Enabled());
}

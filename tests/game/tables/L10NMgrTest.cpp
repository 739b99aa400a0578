#include "game/tables/L10NMgr.h"

#include "engine/ui/Label.h"
#include "game/core/TimerMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/TextDataSet.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

TEST(L10NMgr, ReadsTextsOneALineWithTheirLanguages)
{
    TestGame game;
    TextDataSet texts(
        "# greetings\n"
        "languages CN | EN\n"
        "5  你好 | Hello\n"
        "6  | Only English \r\n"
        "5  再见 | Bye\n"
        "languages EN | ID\n"
        "7  Two\\nlines | Dua\n"
        "eight  八\n");
    EXPECT_EQ(texts.GetAllData().size(), 4);
    EXPECT_EQ(texts.GetDataByID(5)->In(TextColumn::CN), "你好");
    EXPECT_EQ(texts.GetDataByID(6)->In(TextColumn::CN), "");
    EXPECT_EQ(texts.GetDataByID(6)->In(TextColumn::EN), "Only English");
    EXPECT_EQ(texts.GetDataByID(7)->In(TextColumn::EN), "Two\nlines");
    EXPECT_EQ(texts.GetDataByID(7)->In(TextColumn::ID), "Dua");
    EXPECT_TRUE(TestLog::Contains("TextTableData表中Id5重复"));
    EXPECT_TRUE(TestLog::Contains("This is no line of texts: eight"));
    EXPECT_EQ(texts.GetDataByID(8), nullptr);
    EXPECT_TRUE(TestLog::Contains("TextTableData中数据表中不包含此ID8"));
}

TEST(L10NMgr, AChosenLanguageIsOnlyStored)
{
    using enum LanguageTypeEnum;
    TestGame game;
    L10NMgr::Init();
    EXPECT_EQ(L10NMgr::AllLanguageList(), std::vector{Chinese});
    EXPECT_EQ(L10NMgr::ValidLanguageList(), (std::vector{Chinese, English}));
    L10NMgr::SetGameLanguageType(English);
    EXPECT_EQ(L10NMgr::SavedLanguageType(), English);
    EXPECT_EQ(PlayerProfile::LoadIntValue("KeyGameLanguageType"), int32_t(English));
    EXPECT_EQ(L10NMgr::GetGameLanguageType(), Chinese);
    EXPECT_EQ(L10NMgr::GetCurrentCountryName(), "简体中文");
}

TEST(L10NMgr, SaysHowLongAgoSomethingWas)
{
    TestGame game;
    const std::pair<int32_t, std::string_view> cases[] = {
        {-5, "刚刚"}, {59, "刚刚"}, {90, "1分钟前"}, {45 * 60, "半小时前"}, {3600, "1小时前"}, {51 * 3600, "2天前"}};
    for (auto [ago, words] : cases) EXPECT_EQ(TimerMgr::GetTimeString(TimerMgr::GetSeconds() - ago), words) << ago;
    EXPECT_EQ(TimerMgr::GetTimeString(0), "刚刚");
}

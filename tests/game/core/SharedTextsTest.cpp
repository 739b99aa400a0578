#include "game/core/SharedTexts.h"

#include "engine/core/Text.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "tests/TestGame.h"

namespace {

std::string Words(int32_t id, int32_t first = 0, int32_t second = 0) { return L10NMgr::GetText(id, first, second); }

TEST(SharedTexts, SayHowMuchTimeIsLeft)
{
    TestGame game;
    EXPECT_EQ(SharedTexts::GetMajorTimeStr(90061), Words(31200048, 1, 1));
    EXPECT_EQ(SharedTexts::GetMajorTimeStr(3600), Words(31200049, 1, 0));
    EXPECT_EQ(SharedTexts::GetMajorTimeStr(59), Words(31200051, 59));
    EXPECT_EQ(SharedTexts::GetTimeStr(3599.5), "59:59");
    EXPECT_EQ(SharedTexts::GetTimeStr(3600), "01:00:00");
    EXPECT_EQ(SharedTexts::GetTimeStr(86400), Words(29500020, 1));
    EXPECT_EQ(SharedTexts::GetShieldTimeStr(999 * 3600 - 60), "998:59:00");
    EXPECT_EQ(SharedTexts::GetShieldTimeStr(999 * 3600), "999:00:00");
    EXPECT_EQ(SharedTexts::GetPlunderTimeStr(599), Words(29700002));
    EXPECT_EQ(SharedTexts::GetPlunderTimeStr(600), Words(29700003, 10));
}

TEST(SharedTexts, ShortenLargeNumbers)
{
    for (auto [count, text] : {std::pair{999.0f, "999"},
                               {1000.0f, "1K"},
                               {1500.0f, "1.5K"},
                               {1999.0f, "2.0K"},
                               {2e6f, "2M"},
                               {2.5e6f, "2.5M"},
                               {3e9f, "3B"},
                               {1e12f, "999B+"}}) {
        EXPECT_EQ(SharedTexts::IntToString(count), text);
    }
}

TEST(SharedTexts, WriteSharesWithTheirDecimals)
{
    for (auto [share, text] : {std::pair{0.35f, "35%"}, {0.125f, "12.5%"}, {0.0125f, "1.25%"}, {0.7f - 0.4f, "30%"}}) {
        EXPECT_EQ(SharedTexts::Percent(share), text);
    }
}

TEST(SharedTexts, FindForbiddenLettersAndWords)
{
    TestGame game;
    std::string nearlyFull(48, 'a');
    EXPECT_EQ(SharedTexts::OnValidateInput(nearlyFull, 48, U'é'), U'é');
    EXPECT_EQ(SharedTexts::OnValidateInput(nearlyFull, 48, U'龙'), U'\0');
    EXPECT_EQ(SharedTexts::OnChatValidateInput(nearlyFull, 48, U'龙'), U'龙');
    for (char32_t letter : engine::text::Decode("'\"~`@$%^&*()+=><|{}/\\:;")) {
        EXPECT_FALSE(SharedTexts::IsValidChar(letter)) << uint32_t(letter);
    }

    EXPECT_EQ(SharedTexts::CheckWordBlock("a troll"), "");
    game.Row<WordBlockList>(1).content = "";
    game.Row<WordBlockList>(2).content = "troll";
    EXPECT_EQ(SharedTexts::CheckWordBlock("A Troll"), "troll");
    EXPECT_EQ(SharedTexts::CheckChatMsg("trolls and a troll"), "***s and a ***");
}

}  // namespace

#include "game/account/AntiAddictionMgr.h"

#include <network.pb.h>

#include "engine/core/Date.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Scene.h"
#include "game/account/LoginUIModel.h"
#include "game/account/MinorNotes.h"
#include "game/net/NetAPI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

struct GameOfAMinor : TestGame {
    // Sets the server's clock to this time in Beijing, written as yyyyMMddHHmm.
    void At(std::string_view time) { NetAPI::TakeServerTime(std::to_string(*ReadDate("yyyyMMddHHmm", time, 8 * 60))); }
    void LogIn(const std::string& birthday)
    {
        LoginUIModel::UserAccount().Birthday = birthday;
        AntiAddictionMgr::Initialize(!birthday.empty(), false);
    }
    // Confirms the notice about the rules and returns the text of the one that follows. Empty if none follows.
    std::string Notice()
    {
        Step(0.5);
        Tap("UnderageTipUI/confirmButton");
        return Visible("AntiAddictionUI") ? Text("AntiAddictionUI/describe") : "";
    }
};

}  // namespace

TEST(AntiAddiction, ChecksIdentityNumbersAndNames)
{
    const std::pair<const char*, bool> numbers[] = {
        {"11010519491231002X", true}, {"11010519491231002x", false}, {"110105194912310021", false},
        {"110105194913310021", true}, {"1101051949123100", false},   {"", false},
    };
    for (auto [number, valid] : numbers) EXPECT_EQ(AntiAddictionMgr::VerifyIDCard(number), valid) << number;
    const std::pair<const char*, bool> names[] = {
        {"王小明", true}, {"阿依·古丽", true}, {"", false},     {"·王", false},
        {"王·", false},   {"王··明", false},   {"Wang", false},
    };
    for (auto [name, valid] : names) EXPECT_EQ(AntiAddictionMgr::VerifyName(name), valid) << name;
}

TEST(AntiAddiction, MinorsPlayByDayAndForALimitedTime)
{
    using enum AntiAddictionMgr::Generation;
    struct Case {
        const char *now, *birthday;
        AntiAddictionMgr::Generation generation;
        int32_t played;  // seconds played earlier that day
        const char* notice;
    };
    const Case cases[] = {
        {"202603102159", "20110101", Teens, 0, ""},
        {"202603102200", "20110101", Teens, 0, "22时"},
        {"202603110759", "20110101", Teens, 0, "22时"},
        {"202603110800", "20110101", Teens, 5399, ""},
        {"202603110800", "20110101", Teens, 5400, "1.5小时"},
        {"202601011200", "20110101", Teens, 5400, ""},  // a holiday
        {"202601011200", "20110101", Teens, 10800, "3小时"},
        {"202603111200", "20180312", Child, 0, ""},
        {"202603111200", "20180311", Teens, 0, ""},
        {"202603111200", "20080312", Juvenile, 0, ""},
    };
    GameOfAMinor game;
    for (const Case& one : cases) {
        SCOPED_TRACE(std::string(one.now) + " " + one.birthday);
        game.At(one.now);
        MinorNotes::SaveAddictedTime(one.played);
        game.LogIn(one.birthday);
        EXPECT_EQ(AntiAddictionMgr::GetGeneration(), one.generation);
        std::string notice = game.Notice();
        EXPECT_EQ(notice.empty(), !*one.notice) << notice;
        EXPECT_NE(notice.find(one.notice), std::string::npos) << notice;
        UIMgr::HideUI(UIDef::AntiAddictionUI);
    }
    game.LogIn("20080311");
    EXPECT_FALSE(AntiAddictionMgr::Minor());
    EXPECT_FALSE(game.Visible("UnderageTipUI"));
}

TEST(AntiAddiction, TheTimePlayedTodaySurvivesReconnectsAndRestarts)
{
    GameOfAMinor game;
    game.At("202603111200");
    MinorNotes::SaveAddictedTime(3590);
    game.LogIn("20110101");
    EXPECT_EQ(game.Notice(), "");
    AntiAddictionMgr::StartTiming();
    game.Step(5);
    game.LogIn("20110101");  // as after a lost connection; the time played goes on counting
    game.Notice();
    game.Step(6);
    EXPECT_NE(game.Text("AntiAddictionUI/describe").find("1小时"), std::string::npos);
    game.Picture("AntiAddiction");
    game.driver->Press(engine::Key::Escape);
    game.Step(1);
    EXPECT_FALSE(game.Visible("AntiAddictionUI"));
    EXPECT_FALSE(Device::IsQuitting());

    MinorNotes::SaveAddictedTime(0);
    Scene::Quit();
    EXPECT_GE(MinorNotes::LoadAddictedTime(), 3600);
    EXPECT_LT(MinorNotes::LoadAddictedTime(), 3610);
}

TEST(AntiAddiction, TheTimePlayedBeginsAnewEachDay)
{
    GameOfAMinor game;
    game.At("202603111900");
    MinorNotes::SaveAddictedTime(5000);
    game.LogIn("20110101");
    game.Notice();
    AntiAddictionMgr::StartTiming();
    game.Step(1);
    game.At("202603121000");  // the game has been left open over night
    game.LogIn("20110101");
    EXPECT_EQ(game.Notice(), "");
    game.Step(1);
    AntiAddictionMgr::Save();
    EXPECT_LE(MinorNotes::LoadAddictedTime(), 2);
}

TEST(AntiAddiction, TheNoticeToStopIsGoneOnTheNextDay)
{
    GameOfAMinor game;
    game.At("202603112330");
    game.LogIn("20110101");
    EXPECT_NE(game.Notice(), "");
    game.At("202603121000");  // the machine has slept over night
    game.LogIn("20110101");
    EXPECT_EQ(game.Notice(), "");
}

TEST(AntiAddiction, TheNoticeToStopComesBackAfterAChangeOfScene)
{
    struct Case {
        const char *now, *birthday;
        int32_t played;
        const char* panel;
    };
    for (const Case& one : {Case{"202603111200", "20110101", 5400, "AntiAddictionUI"},
                            {"202603112330", "20110101", 0, "AntiAddictionUI"},
                            {"202603111200", "", 3600, "RealNameUI"}}) {
        SCOPED_TRACE(std::string(one.now) + " " + one.birthday);
        GameOfAMinor game;
        game.At(one.now);
        MinorNotes::SaveAddictedTime(one.played);
        MinorNotes::SaveExperienceTime(one.played);
        game.LogIn(one.birthday);
        AntiAddictionMgr::StartTiming();
        for (int scene = 0; scene < 2; scene++) {
            game.Step(0.5);
            if (game.Visible("UnderageTipUI")) game.Tap("UnderageTipUI/confirmButton");
            EXPECT_TRUE(game.Visible(one.panel));
            UIMgr::HideAllUI();  // as when the player goes to another scene
        }
    }
}

TEST(AntiAddiction, AnEveningGoesOnAfterMidnightButIsNotBookedOnTheNewDay)
{
    GameOfAMinor game;
    game.At("202601032159");  // a holiday
    MinorNotes::SaveAddictedTime(10795);
    game.LogIn("20110101");
    EXPECT_EQ(game.Notice(), "");
    AntiAddictionMgr::StartTiming();
    game.Step(1);
    game.At("202601040058");
    game.Step(1);
    EXPECT_FALSE(game.Visible("AntiAddictionUI"));
    game.Step(5);
    EXPECT_NE(game.Text("AntiAddictionUI/describe").find("3小时"), std::string::npos);
    EXPECT_NE(MinorNotes::LoadAddictedDate(), AntiAddictionMgr::GetBeiJingDay());
}

TEST(AntiAddiction, ALoginWithAProvedIdentityClosesTheForm)
{
    GameOfAMinor game;
    game.At("202603111200");
    MinorNotes::SaveExperienceTime(AntiAddictionMgr::ExperienceTime);
    game.LogIn("");
    AntiAddictionMgr::StartTiming();
    game.Step(0.5);
    ASSERT_TRUE(game.Visible("RealNameUI"));
    game.LogIn("19900101");  // the server had accepted the proof of identity, only its answer was lost
    EXPECT_FALSE(game.Visible("RealNameUI"));
}

TEST(AntiAddiction, AtTheEndOfATrialTheOpenFormCanNoLongerBeClosed)
{
    GameOfAMinor game;
    game.At("202603111200");
    MinorNotes::SaveExperienceTime(AntiAddictionMgr::ExperienceTime - 2);
    game.LogIn("");
    AntiAddictionMgr::StartTiming();
    EXPECT_FALSE(AntiAddictionMgr::CheckPurchaseAmount(1));
    game.Step(1);
    EXPECT_TRUE(game.Visible("RealNameUI/closeButton"));
    game.Step(2);
    EXPECT_TRUE(game.Visible("RealNameUI"));
    EXPECT_FALSE(game.Visible("RealNameUI/closeButton"));
}

TEST(AntiAddiction, ATrialEndsWithTheFormForTheIdentity)
{
    GameOfAMinor game;
    game.At("202603111200");
    MinorNotes::SaveExperienceTime(AntiAddictionMgr::ExperienceTime - 2);
    game.LogIn("");
    AntiAddictionMgr::StartTiming();
    game.Step(1);
    EXPECT_FALSE(game.Visible("RealNameUI"));
    game.Step(2);
    ASSERT_TRUE(game.Visible("RealNameUI"));
    EXPECT_FALSE(game.Visible("RealNameUI/closeButton"));
    EXPECT_EQ(MinorNotes::LoadExperienceTime(), AntiAddictionMgr::ExperienceTime);

    game.Tap("RealNameUI/nameInput");
    game.driver->Type("王小明");
    game.Tap("RealNameUI/comfirmButton");
    game.Step(0.5);
    EXPECT_FALSE(AntiAddictionMgr::Certified());
    game.Tap("RealNameUI/idCardInput");
    game.driver->Type("11010519491231002X");
    game.Tap("RealNameUI/comfirmButton");
    game.Step(0.5);
    EXPECT_TRUE(AntiAddictionMgr::Certified());
    EXPECT_FALSE(AntiAddictionMgr::Minor());
    EXPECT_FALSE(game.Visible("RealNameUI"));
}

TEST(AntiAddiction, AfterThreeDenialsThePlayerCanTryAgainOnTheNextDay)
{
    GameOfAMinor game;
    game.At("202603112355");
    auto prove = [&] {
        std::string result = "not sent";
        AntiAddictionMgr::ProveIdentity("王小明", "11010519491231002X",
                                        [&](bool isProved) { result = isProved ? "proved" : "denied"; });
        game.Step(0.1);
        return result;
    };
    GameProto::Id_card_cert_response denial;
    denial.set_status(GameProto::ID_CARD_CERT_STATUS_DATA_MISMATCHING);
    for (int attempt = 0; attempt < 3; attempt++) {
        game.server.Reply(denial);
        EXPECT_EQ(prove(), "denied");
    }
    EXPECT_EQ(prove(), "not sent");
    game.At("202603120005");
    EXPECT_EQ(prove(), "proved");
}

TEST(AntiAddiction, MinorsPayLittleAndUnverifiedPlayersNothing)
{
    struct Case {
        const char* birthday;
        int32_t paid;  // earlier this month
        float price;
        bool allowed;
    } cases[] = {
        {"20080311", 5000, 648, true}, {"20080312", 300, 99, true}, {"20080312", 301, 99, false},
        {"20080312", 0, 100, false},   {"20110101", 150, 49, true}, {"20110101", 151, 49, false},
        {"20110101", 0, 50, false},    {"20180312", 0, 1, false},   {"", 0, 1, false},
    };
    GameOfAMinor game;
    game.At("202603111200");
    for (const Case& one : cases) {
        game.LogIn(one.birthday);
        LoginUIModel::UserAccount().MothlyRecharge = one.paid;
        EXPECT_EQ(AntiAddictionMgr::CheckPurchaseAmount(one.price), one.allowed) << one.birthday << " " << one.price;
        EXPECT_EQ(game.Visible("RealNameUI"), !*one.birthday);
    }
    game.Step(0.5);
    EXPECT_TRUE(game.Visible("RealNameUI/closeButton"));
}

#include <network.pb.h>

#include <set>

#include "game/core/PlayerData.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/mail/MailModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/net/NetAPI.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectItem.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/map/SmallMap.h"

using Model = CheckActivityModel;

namespace {

// In seconds: a day, and the time from 1970 to the start of a Monday.
constexpr int64_t day = 86400, monday = 20003 * day;

// A new player, whose first day is a Monday. The test sets the server's clock.
struct CheckIns : testing::Test {
    SmallMap game{{"...", "...", "..."}};
    int64_t now = monday + 3600;

    CheckIns()
    {
        game.server.Now = [this] { return now * 1000; };
        PlayerModel::LoadGameDataFromServer(5000, 5000, {}, {}, {}, 0);
        Load();
    }
    void Load()
    {
        NetAPI::RequestTimeStamp([] {});
        game.Step(0.2);
        Model::Requset_CheckActivityData();
        game.Step(0.2);
    }
    void GoTo(int64_t days)
    {
        now = monday + days * day + 3600;
        Load();
    }
    // Asks for rewards, and returns how many kinds of them the answer brought.
    size_t Take(const std::function<void(const Model::Received&)>& ask)
    {
        size_t kinds = 0;
        ask([&kinds](const auto& rewards) { kinds = rewards.size(); });
        game.Step(0.2);
        return kinds;
    }
    size_t Take(void (*ask)(int32_t, const Model::Received&), int32_t which)
    {
        return Take([=](const Model::Received& received) { ask(which, received); });
    }
};

TEST_F(CheckIns, AreShownToNewcomersAtTheTenthLevel)
{
    GameProto::Essential_data ninth;
    ninth.set_level(9);
    PlayerModel::LoadGameDataFromServer(5000, 5000, {}, ninth, {}, 0);
    PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::NoviceWelfareUI));
}

TEST_F(CheckIns, CoverTheMainScreenWithTheWelcomeGifts)
{
    game.Show("MainUI");
    game.Show("NoviceWelfareUI");
    EXPECT_ANY_THROW(game.Tap("MainUI/shopButton")) << "a tap beside the window opened the shop behind it";
}

TEST_F(CheckIns, WelcomeNewcomersForAWeek)
{
    GoTo(1);
    EXPECT_TRUE(Model::IsNovice());
    EXPECT_EQ(Model::CheckableRewardCount(), 2) << "the presents of yesterday and today cannot both be taken";
    int32_t vipScore = PlayerData::VipScore();
    EXPECT_EQ(Take(Model::ReceiveNoviceWelfare), 3u) << "the player did not get exactly two presents and VIP points";
    EXPECT_GT(PlayerData::VipScore(), vipScore);
    EXPECT_EQ(Take(Model::ReceiveNoviceWelfare), 0u);
    EXPECT_EQ(Model::CheckableRewardCount(), 0);
    int32_t saved = Model::NoviceBank();
    EXPECT_GT(saved, 0);

    GoTo(6);
    EXPECT_EQ(Model::NoviceBank(), saved) << "the server has saved another amount";
    int32_t gems = PlayerData::CurrentGem();
    Take(Model::ReceiveNoviceWelfare);
    EXPECT_GT(PlayerData::CurrentGem(), gems + saved);
    Load();
    EXPECT_EQ(Model::NoviceBank(), 0);

    GoTo(7);
    EXPECT_FALSE(Model::IsNovice());
    EXPECT_TRUE(Model::JudgeCanCheck());
}

TEST_F(CheckIns, SendSavedGemsAndPresentsByLetterWhenThePlayerMissesTheLastDay)
{
    Take(Model::ReceiveNoviceWelfare);
    int32_t saved = 0;
    for (const auto& welcome : Model::NoviceList()) saved += welcome->diamond;
    GoTo(7);
    for (int login = 0; login < 2; login++) {
        MailModel::RequestMailList();
        game.Step(0.2);
    }
    std::multiset<size_t> presents;
    for (const MailData& letter : MailModel::MailDataList()) {
        presents.insert(letter.rewardList.size());
        if (letter.rewardList.size() == 1) EXPECT_EQ(letter.rewardList[0].rewardCount, saved);
    }
    EXPECT_EQ(presents, (std::multiset<size_t>{1, 3, 7}))
        << "the letters are not the gems, the welcome and six presents with VIP points";
}

TEST_F(CheckIns, SendPrizesByLetterThatThePlayerHasNotTaken)
{
    GoTo(6);
    Take(Model::ReceiveNoviceWelfare);
    for (int64_t last = 7; last < 35; last++) {
        GoTo(last);
        Take(Model::DailyCheck, Model::CurrentCheckIndex());
    }
    for (int32_t stage : {0, 1, 2}) Take(Model::ReceiveCheckStageReward, stage);
    for (auto [later, letters] : {std::pair(34, 0u), {35, 1u}, {36, 1u}}) {  // the welcome has expired long ago
        GoTo(later);
        MailModel::RequestMailList();
        game.Step(0.2);
        ASSERT_EQ(MailModel::MailDataList().size(), letters) << later;
    }
    EXPECT_EQ(MailModel::MailDataList()[0].rewardList.size(), 3u) << "the letter holds gems and two kinds of eggs";
}

TEST_F(CheckIns, FollowTheWeek)
{
    // The weekday of the calendar's first entry, and the number of empty cells before it.
    for (auto [weekday, empty] : {std::pair(3, 2), {1, 0}, {7, 6}, {0, 0}, {4000, 6}}) {
        SCOPED_TRACE(weekday);
        GameProto::Response_get_check_activity reply;
        GameProto::Daily_check_data& calendar = *reply.mutable_daily_check();
        calendar.set_day_of_week(uint32_t(weekday));
        calendar.set_timestamp(uint64_t(now + 20 * day));
        for (int i = 0; i < 30; i++) calendar.add_reward_list();
        Model::InitializeGameData(reply);

        const auto& days = Model::DailyCheckList();
        ASSERT_EQ(days.size(), size_t(30 + empty));
        EXPECT_EQ(Model::GetCurrentCheckItemIndex(), 9 + empty);
        for (size_t i = 0; i < days.size(); i++) {
            ASSERT_EQ(days[i] != nullptr, i >= size_t(empty));
            EXPECT_EQ(days[i] && days[i]->isWeekendDay, days[i] && i % 7 >= 5) << i;
        }
    }
}

TEST_F(CheckIns, CanBeCaughtUpOnWhileThatIsAllowed)
{
    GoTo(7 + 4);
    EXPECT_EQ(Model::GetSupplementDay(), 0);
    EXPECT_EQ(Take(Model::DailyCheck, 5), 0u) << "tomorrow's present was given today";
    EXPECT_GT(Take(Model::DailyCheck, Model::CurrentCheckIndex()), 0u);
    EXPECT_EQ(Model::SupplementCount(), 3);
    for (int time = 0; time < 3; time++) EXPECT_GT(Take(Model::DailyCheck, Model::GetSupplementDay()), 0u);
    EXPECT_EQ(Model::SupplementCount(), 0);
    EXPECT_EQ(Take(Model::DailyCheck, Model::GetSupplementDay()), 0u);

    // The extra reward for three days is reached.
    EXPECT_EQ(Model::CheckableRewardCount(), 1);
    EXPECT_GT(Take(Model::ReceiveCheckStageReward, 0), 0u);
    EXPECT_EQ(Take(Model::ReceiveCheckStageReward, 0), 0u);
    EXPECT_EQ(Take(Model::ReceiveCheckStageReward, 1), 0u);

    Load();
    EXPECT_EQ(Model::CheckableRewardCount(), 0);
    EXPECT_EQ(Model::CumulativeCheckDays(), 4);
    EXPECT_EQ(Model::GetSupplementDay(), 3);
}

TEST_F(CheckIns, MarkTheDayThatTheServerHasBooked)
{
    GoTo(7 + 2);
    constexpr uint32_t yesterday = 1, unknown = 99;
    for (uint32_t named : {yesterday, unknown}) {
        EXPECT_TRUE(Model::JudgeCanCheck());
        GameProto::Response_check_reward answer;
        answer.set_status(GameProto::GAME_COMMON_STATUS_SUCCESS);
        answer.add_index(named);
        game.server.Reply(answer);
        EXPECT_GT(Take(Model::DailyCheck, Model::CurrentCheckIndex()), 0u);
        EXPECT_TRUE(Model::DailyCheckList()[yesterday]->isReceived);
    }
    EXPECT_FALSE(Model::JudgeCanCheck()) << "the player can take the same present again";
}

TEST_F(CheckIns, GiveOnePresentOfAKindAtATime)
{
    for (int64_t day = 0; day < 8; day++) {
        GoTo(7 + day + day / 7);  // the player misses the last day but one
        if (day < 7) Take(Model::DailyCheck, Model::CurrentCheckIndex());
    }
    int presents = 0;
    for (int both : {2, 4}) {
        auto count = [&](const auto&) { presents++; };
        for (int32_t day : {Model::CurrentCheckIndex(), Model::GetSupplementDay()}) Model::DailyCheck(day, count);
        for (int32_t stage : {0, 1}) Model::ReceiveCheckStageReward(stage, count);
        game.Step(0.2);
        EXPECT_EQ(presents, both);
    }
}

// The server gives the reward once, whether or not the first answer arrived.
TEST_F(CheckIns, CountOnceWhenTheConnectionBreaks)
{
    constexpr int32_t today = 4;  // brings gems
    auto gems = [this] { return GameAtTheServer(game.server).essential_data().diamond(); };
    GoTo(7 + today);
    const uint64_t before = gems();
    Model::DailyCheck(today);
    game.Restart();  // before the server has answered
    GoTo(7 + today);
    Model::DailyCheck(today);  // the server may have heard the first request or not
    game.Step(0.2);
    EXPECT_FALSE(Model::JudgeCanCheck());
    EXPECT_EQ(gems(), before + uint64_t(Model::DailyCheckList()[today]->rewardList[0].rewardCount));
}

TEST_F(CheckIns, AreRequestedAnewAtMidnight)
{
    GoTo(7);
    Take(Model::DailyCheck, 0);
    EXPECT_EQ(Model::CheckableRewardCount(), 0);
    now = monday + 8 * day - 1;
    Load();
    EXPECT_EQ(Model::CheckableRewardCount(), 0);
    RaidPrivileges::LoadDataFromServer({});  // the day's free raid is used up
    now++;
    game.Step(6.2);
    EXPECT_EQ(Model::CurrentCheckIndex(), 1);
    EXPECT_EQ(Model::CheckableRewardCount(), 1);
    game.Step(20);
    EXPECT_EQ(RaidPrivileges::PlunderFreeTimes(), 1);
}

TEST_F(CheckIns, GiveAStagesPresentThoughTheNextCalendarHasJustBegunAtTheServer)
{
    for (int64_t last = 32; last < 35; last++) {
        GoTo(last);
        Take(Model::DailyCheck, Model::CurrentCheckIndex());
    }
    now = monday + 35 * day;
    EXPECT_GT(Take(Model::ReceiveCheckStageReward, 0), 0u);
}

TEST_F(CheckIns, GoOnAfterTheLastWelcomeGiftThoughTheServersMidnightComesLater)
{
    now = monday + 7 * day - 2;
    Load();
    game.Step(3);  // it is midnight here, but not yet at the server
    now += 2;
    game.Step(4);
    EXPECT_TRUE(Model::JudgeCanCheck()) << "there is nothing to check in for until the next midnight";
}

// A player who reaches the last stage asks for new stages. The request at midnight may come at the same time.
TEST_F(CheckIns, AreLoadedWhileNewStagesAreRequested)
{
    GoTo(7);
    GameProto::Response_get_check_activity stages;
    stages.mutable_daily_check_stage()->set_grand_total(3);
    stages.mutable_daily_check_stage()->add_reward_list()->set_count(3);
    Model::RefreshCheckStageData(stages);
    Model::DailyCheck(0, [](const auto&) { Model::Requset_CheckActivityData(); });
    game.Step(0.2);
    EXPECT_FALSE(Model::DailyCheckList().empty());
}

TEST_F(CheckIns, GiveAPresentOnceThoughTheServerTellsOfNewOnesMeanwhile)
{
    for (int64_t day = 0; day < 4; day++) {
        GoTo(7 + day);
        if (day < 3) Take(Model::DailyCheck, Model::CurrentCheckIndex());
    }
    GameProto::Response_get_check_activity stages;
    stages.mutable_daily_check_stage()->set_grand_total(3);
    stages.mutable_daily_check_stage()->add_reward_list()->set_count(3);
    Model::RefreshCheckStageData(stages);
    Model::ReceiveCheckStageReward(0);
    stages.mutable_daily_check_stage()->mutable_reward_list(0)->set_count(30);
    stages.mutable_daily_check_stage()->add_reward_list()->set_count(3);
    Model::RefreshCheckStageData(stages);
    game.Step(0.2);
    EXPECT_EQ(Model::CheckStageList()[0]->Status(), RewardStatus::CannotReceive);
    EXPECT_EQ(Model::CheckStageList()[1]->Status(), RewardStatus::Received);
}

TEST_F(CheckIns, NameTheVipPointsOfAllDaysThatAreClaimed)
{
    GoTo(2);
    const int32_t points = PlayerData::VipScore();
    game.Show("NoviceWelfareUI");
    game.Tap("NoviceWelfareUI/receiveNoviceButton");
    game.Step(2);
    std::vector<std::string> named;
    for (const GetObjectItem* item : CommonObjectMgr::GetObjectCtrl()->itemList) {
        if (item->Data().id == DirectModificationDataID::VIPExp) named.push_back(item->count->Text());
    }
    EXPECT_EQ(named, std::vector{Format("x{0}", PlayerData::VipScore() - points)});
}

TEST_F(CheckIns, AreStampedInTheWindow)
{
    AllActivityUICtrl::Open(AllActivityUICtrl::ContentType::CheckActivity);
    game.Step(0.5);
    game.Picture("CheckIn_newcomer");
    game.Tap("AllActivityUI/receiveNoviceButton");
    game.Step(2);
    game.Picture("CheckIn_received");
    game.Tap("confirmButton");
    game.Step(3);
    game.Picture("CheckIn_newcomer_after");
    EXPECT_EQ(game.Text("AllActivityUI/digit_1"), "1");

    GoTo(7 + 9);
    game.Picture("CheckIn_calendar");
    EXPECT_EQ(Model::CheckableRewardCount(), 1);
    game.Tap("AllActivityUI/checkButton");
    game.Step(2);
    game.Tap("confirmButton");
    game.Step(2);
    game.Tap("AllActivityUI/supplementButton");
    game.Step(2);
    game.Tap("confirmButton");
    game.Step(2);
    game.Tap("AllActivityUI/supplementButton");
    game.Step(2);
    game.Tap("confirmButton");
    game.Step(2);
    EXPECT_EQ(Model::CumulativeCheckDays(), 3);
    EXPECT_EQ(Model::CheckableRewardCount(), 1) << "no extra reward for three days";
    game.Picture("CheckIn_calendar_after");
    game.Tap("AllActivityUI/stage_1/itemButton");
    EXPECT_TRUE(game.Visible("AllActivityUI/stageRewardPreview"));
    game.Picture("CheckIn_preview");
}

}  // namespace

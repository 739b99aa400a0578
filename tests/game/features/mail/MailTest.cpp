#include <network.pb.h>

#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/mail/MailModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBall.h"
#include "game/map/loot/TrophyBallSpacing.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPI.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/ShopRows.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/TestGame.h"

using namespace GameProto;

namespace {

struct Mail : testing::Test, TestGame {
    Mail() { list.set_status(GAME_COMMON_STATUS_SUCCESS); }

    Mail_data& Add(MAIL_STATUS status, uint64_t time, int32_t gems = 0)
    {
        Mail_data& letter = *list.mutable_list()->add_list();
        letter.mutable_identity()->set_only_id(uint32_t(list.list().list_size()) + 10);
        letter.set_status(status);
        letter.set_time(time);
        letter.set_title_cn(engine::Format("{0}", time));
        letter.set_content_cn("{0}/{1}");
        if (gems) {
            letter.add_reward_list()->set_id(3);
            letter.mutable_reward_list(0)->set_count(uint32_t(gems));
        }
        return letter;
    }
    void Enter()
    {
        NetAPI::RequestTimeStamp([] {});
        Step(0.1);
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        Show("MainUI");
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
        Step(1);
    }
    void Receive()
    {
        server.Reply(list);
        MailModel::RequestMailList();
        Step(0.1);
    }
    static std::string Titles()
    {
        std::string titles;
        for (const MailData& mail : MailModel::MailDataList()) titles += mail.title + " ";
        return titles;
    }

    Get_mail_list_response list;
};

TEST_F(Mail, TheWelcomeLetterGivesItsGiftOnce)
{
    Enter();
    int32_t gems = PlayerData::CurrentGem(), gold = PlayerData::CurrentGold();
    EXPECT_EQ(MailModel::UnReadMailCount(), 1);
    Show("MailUI");
    EXPECT_EQ(MailModel::UnReadMailCount(), 0);
    Picture("MailWithGift");
    Tap("MailUI/recieveCurrentMailButton");
    Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), gems + 10);
    EXPECT_EQ(PlayerData::CurrentGold(), gold + 100);
    EXPECT_EQ(DifferenceAtTheServer(server), "");
    EXPECT_FALSE(Visible("MailUI/recieveCurrentMailButton"));

    Restart();
    Enter();
    EXPECT_EQ(PlayerData::CurrentGem(), gems + 10);
    EXPECT_EQ(PlayerData::CurrentGold(), gold + 100);
    EXPECT_EQ(DifferenceAtTheServer(server), "");
    EXPECT_EQ(MailModel::UnReadMailCount() + MailModel::UnReciveMailCount(), 0);
    Show("MailUI");
    Tap("MailUI/deleteCurrentMailButton");
    EXPECT_TRUE(Visible("MailUI/emptyText"));
    Picture("MailEmpty");
    MailModel::RequestMailList();
    UIMgr::HideUI("MailUI");
    Step(0.1);
    EXPECT_TRUE(MailModel::MailDataList().empty()) << "the server still has the deleted letter";
}

TEST_F(Mail, TheMainScreenShowsHowManyLettersAreUnread)
{
    Enter();
    while (PlayerData::Level() < 6) PlayerData::SetCurrentExp(Row<RoleExpData>(PlayerData::Level()).exp);
    Step(1);
    EXPECT_TRUE(Visible("MainUI/extendRedPoint"));
    Picture("MailBadgeFolded");
    Tap("MainUI/expandButton");
    EXPECT_FALSE(Visible("MainUI/extendRedPoint"));
    EXPECT_EQ(Text("MainUI/mailButton/badge/count"), "1");
    Picture("MailBadge");
    Tap("MainUI/mailButton");
    EXPECT_TRUE(UIMgr::IsOpen("MailUI"));
    UIMgr::HideUI("MailUI");
    Step(0.5);
    EXPECT_FALSE(Visible("MainUI/extendRedPoint"));
}

TEST_F(Mail, TheBadgeShowsTheExactNumberOnceItHasChanged)
{
    Enter();
    while (PlayerData::Level() < 6) PlayerData::SetCurrentExp(Row<RoleExpData>(PlayerData::Level()).exp);
    for (int i = 0; i < 150; i++) Add(MAIL_STATUS_NOT_READ, 100);
    Receive();
    Tap("MainUI/expandButton");
    EXPECT_EQ(Text("MainUI/mailButton/badge/count"), "99");
    Add(MAIL_STATUS_NOT_READ, 100);
    Receive();
    Step(0.5);
    EXPECT_EQ(Text("MainUI/mailButton/badge/count"), "151");
    Picture("MailBadgeFull");
}

TEST_F(Mail, OnlyTheFirstListComesToTheOpenWindow)
{
    Show("MailUI");
    EXPECT_TRUE(Visible("MailUI/emptyText"));
    for (uint64_t time : {100, 200}) {
        Add(MAIL_STATUS_NOT_READ, time);
        Receive();
        EXPECT_FALSE(Visible("MailUI/emptyText"));
        EXPECT_EQ(Titles(), "100 ");
        EXPECT_EQ(MailModel::UnReadMailCount(), 0);
    }
}

TEST_F(Mail, LettersOfANewDayComeThoughThePlayerStaysOnHisIsland)
{
    constexpr int64_t day = 86400'000;
    server.SetClock((server.Now() / day + 1) * day - 1000);
    NetAPI::RequestTimeStamp([] {});
    Step(0.1);
    CheckActivityModel::Requset_CheckActivityData();  // also waits for midnight
    Add(MAIL_STATUS_NOT_READ, 5, 25);
    server.Reply(list);
    Step(27);
    EXPECT_EQ(Titles(), "5 ");
}

TEST_F(Mail, UnreadLettersComeFirstThenTheLatest)
{
    Add(MAIL_STATUS_READ, 100);
    Add(MAIL_STATUS_NOT_READ, 50).add_template_data(7);
    Add(MAIL_STATUS_NOT_READ, 80).mutable_template_data()->Add(9);
    list.mutable_list()->mutable_list(2)->add_template_data(8);
    Add(MAIL_STATUS_RECEIVED, 300, 5);
    Receive();
    EXPECT_EQ(Titles(), "80 50 300 100 ");
    EXPECT_EQ(MailModel::MailDataList()[0].content, "9/8");
    EXPECT_EQ(MailModel::MailDataList()[1].content, "7/{1}");
    EXPECT_EQ(MailModel::UnReadMailCount(), 2);

    Show("MailUI");
    Receive();
    EXPECT_EQ(MailModel::UnReadMailCount(), 1) << "the list changed while the player was reading";
}

TEST_F(Mail, LettersOfTwoLevelsMayHaveTheSameNumber)
{
    Add(MAIL_STATUS_NOT_READ, 100, 5);
    Mail_identity& other = *Add(MAIL_STATUS_NOT_READ, 50, 7).mutable_identity();
    other = list.list().list(0).identity();
    other.set_level(MAIL_LEVEL_SPECIAL);
    Receive();
    MailModel::ReceiveMail(0);
    Step(0.1);
    EXPECT_FALSE(MailModel::MailDataList()[0].HasRewardsToTake());
    EXPECT_TRUE(MailModel::MailDataList()[1].HasRewardsToTake());
}

TEST_F(Mail, RefusedRewardsCanBeRequestedAgain)
{
    Add(MAIL_STATUS_NOT_READ, 100, 5);
    Add(MAIL_STATUS_NOT_READ, 50, 7);
    Receive();
    int32_t gems = PlayerData::CurrentGem();
    Received_all_mail_response answer;
    answer.set_status(GAME_COMMON_STATUS_FAILED);
    *answer.add_list() = list.list().list(0).reward_list(0);
    server.Reply(answer);
    Show("MailUI");
    driver->Tap("MailUI/recieveAllMaillButton");
    Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), gems);
    EXPECT_EQ(MailModel::UnReciveMailCount(), 2);

    answer.set_status(GAME_COMMON_STATUS_SUCCESS);
    *answer.add_list() = list.list().list(1).reward_list(0);
    server.Reply(answer);
    MailModel::RequestServerRecieveAllMail();
    MailModel::RequestServerRecieveAllMail();
    Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), gems + 12);
    EXPECT_EQ(MailModel::UnReciveMailCount(), 0);
    EXPECT_FALSE(Visible("MailUI/recieveAllMaillButton"));
}

TEST_F(Mail, RewardsOfTwoLettersCanBeRequestedAtOnce)
{
    Add(MAIL_STATUS_NOT_READ, 100, 5);
    Add(MAIL_STATUS_NOT_READ, 50, 7);
    Receive();
    int32_t gems = PlayerData::CurrentGem();
    for (int place : {0, 1}) {
        Received_mail_response answer;
        answer.set_status(GAME_COMMON_STATUS_SUCCESS);
        *answer.add_list() = list.list().list(place).reward_list(0);
        server.Reply(answer);
        for (int tap = 0; tap < 2; tap++) MailModel::ReceiveMail(size_t(place));
    }
    Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), gems + 12);
}

TEST_F(Mail, ObjectsOfAllLettersComeInOneLootBall)
{
    Enter();  // the welcome letter holds objects, and so does the one about a beaten boss
    Join_alliance_event join;
    join.set_alliance_id(901);
    AskServer<Join_alliance_response>(server, NetAPIDef::eCTS_ALLIANCE_JOIN, join);
    Alliance_boss_level_event attack;
    attack.set_attack_level(1);
    attack.set_attack_value(1'000'000);
    for (auto part : {ACT_BOSS_LEVEL_TYPE_ATTACK, ACT_BOSS_LEVEL_TYPE_ATTACK_RESULT}) {
        attack.set_type(part);
        AskServer<Alliance_boss_level_response>(server, NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, attack);
    }
    MailModel::RequestMailList();
    Step(0.1);
    ASSERT_EQ(MailModel::UnReciveMailCount(), 2);
    MailModel::RequestServerRecieveAllMail();
    Step(0.1);
    MapMgr::AllTrophyBallList()[0]->node->Get<TrophyBall>()->OnTrophyBallClick();
    Step(0.1);
    EXPECT_EQ(DifferenceAtTheServer(server), "") << "the server has other loot balls, so it refused to open this one";
}

TEST_F(Mail, ThePopupAddsUpGemsOnly)
{
    Add(MAIL_STATUS_NOT_READ, 100, 5);
    Receive();
    Received_all_mail_response answer;
    answer.set_status(GAME_COMMON_STATUS_SUCCESS);
    for (uint32_t id : {20101, 3, 20101, 3}) {
        answer.add_list()->set_id(id);
        answer.mutable_list()->rbegin()->set_count(5);
    }
    server.Reply(answer);
    MailModel::RequestServerRecieveAllMail();
    Step(0.5);
    EXPECT_TRUE(Visible("getObjectUI/itemList_2"));
    EXPECT_FALSE(Visible("getObjectUI/itemList_3"));
}

TEST_F(Mail, AWindowListsManyRewardsTogether)
{
    Mail_data& letter = Add(MAIL_STATUS_NOT_READ, 100, 5);
    for (uint32_t id : {20101, 20102, 20103, 20104, 20101}) {
        letter.add_reward_list()->set_id(id);
        letter.mutable_reward_list()->rbegin()->set_count(2);
    }
    Receive();
    Show("MailUI");
    Step(1);
    Picture("MailWithManyGifts");
    Tap("MailUI/showAllRewardButton");
    EXPECT_EQ(Text("PlunderRewardUI/row_2/rewardMountText"), "x4");
}

TEST_F(Mail, ADoubleTapDeletesOnlyOneLetter)
{
    for (uint64_t time : {1, 2, 3}) Add(MAIL_STATUS_READ, time);
    Receive();
    Show("MailUI");
    for (int tap = 0; tap < 2; tap++) driver->Tap("MailUI/deleteCurrentMailButton");
    EXPECT_EQ(Titles(), "2 1 ");
}

TEST_F(Mail, DeletingAllKeepsLettersWithRewardsToTake)
{
    Add(MAIL_STATUS_RECEIVED, 3, 5);
    Add(MAIL_STATUS_NOT_RECEIVED, 2, 5);
    Add(MAIL_STATUS_NOT_READ, 1);
    for (uint64_t time = 1000; time < 1030; time++) Add(MAIL_STATUS_READ, time);
    Receive();
    Show("MailUI");
    Picture("MailMany");
    Tap("MailUI/deleteAllMailButton");
    Picture("MailDeleteAll");
    Tap("ConfirmUI/yesButton");
    EXPECT_EQ(Titles(), "2 ");
    EXPECT_EQ(Text("MailUI/titleText"), "信箱 (<color=#8C4478FF>1</color>/100)");
}

TEST_F(Mail, LettersOfMonthlyCardsSayHowManyDaysAreLeft)
{
    Row<PurchaseData>(202).productName = 28400005;
    Mail_data& letter = Add(MAIL_STATUS_NOT_READ, 100);
    letter.set_type(MAIL_TYPE_MONTHLYCARD);
    letter.set_title_id(28400003);
    letter.set_content_cn("{0}, {2}");
    letter.set_month_card_id(202);
    letter.set_display_time(1000);
    const std::pair<uint64_t, int32_t> cases[] = {{1000 + 10 * 86400, 9}, {1000 + 86400 - 1, -1}, {0, -1}};
    for (auto [expires, days] : cases) {
        list.clear_month_record();
        list.add_month_record()->set_month_card_id(202);
        list.mutable_month_record(0)->set_expire_time(expires);
        Receive();
        EXPECT_EQ(MailModel::MailDataList()[0].content, engine::Format("月卡, {0}", days));
    }
    letter.clear_title_id();
    Receive();
    EXPECT_EQ(MailModel::MailDataList()[0].content, "-1, {2}") << "in a letter with a title of its own";
}

}  // namespace

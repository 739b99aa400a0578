#include <network.pb.h>

#include "game/core/PlayerData.h"
#include "game/features/players/PlayerDetailedInforUICtrl.h"
#include "game/features/players/ReportPanelUI.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/net/NetAPI.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "tests/TestGame.h"

using namespace GameProto;

namespace {

constexpr uint32_t me = 0;  // stands for the player's own id in the lists below

struct Leaderboard : testing::Test, TestGame {
    struct Line {
        uint32_t user, score;
    };
    // The login, with a server that has no rankings yet.
    void Enter()
    {
        Rank_response empty;
        empty.set_status(GAME_COMMON_STATUS_RANK_EMPTY);
        for (int type = 0; type < 5; type++) server.Reply(empty);
        LeaderboardModel::InitDataFromServer();
        Step(0.2);
    }
    void Receive(const std::vector<Line>& listed, uint32_t myScore, int32_t myRank)
    {
        Rank_response reply;
        reply.set_status(GAME_COMMON_STATUS_SUCCESS);
        for (auto [user, score] : listed) {
            Rank_info& info = *reply.mutable_data()->add_info();
            info.set_user_id(user == me ? uint32_t(PlayerData::UserID()) : user);
            info.set_score(score);
        }
        reply.mutable_my_info()->set_user_id(uint32_t(PlayerData::UserID()));
        reply.mutable_my_info()->set_score(myScore);
        reply.set_my_rank(myRank);
        server.Reply(reply);
        LeaderboardModel::RequestRankData(RANK_TYPE_LEVEL);
        Step(0.1);
    }
    // The ranking as text: "rank:user+change" for each entry, in the order of the list.
    static std::string List()
    {
        std::string all;
        for (const auto& entry : LeaderboardModel::RankDic(RANK_TYPE_LEVEL)) {
            all += Format("{0}:{1}{2}{3} ", entry->displayRanking,
                          entry->IsMine() ? "me" : engine::ToText(entry->UserID()), entry->rankingChange < 0 ? "" : "+",
                          entry->rankingChange);
        }
        return all;
    }
};

}  // namespace

TEST_F(Leaderboard, EqualScoresShareARankAndThePlayerIsListedFirst)
{
    struct Case {
        std::vector<Line> listed;
        uint32_t myScore;
        int32_t myRank;
        const char* list;
        int32_t mine;
    };
    const Case cases[] = {
        {{{7, 50}, {8, 40}, {9, 40}, {10, 30}}, 3, 90, "1:7+99 2:8+98 2:9+98 3:10+97 ", 90},
        {{{7, 50}, {8, 40}, {me, 40}, {10, 30}}, 40, 3, "1:7+99 2:me+98 2:8+98 3:10+97 ", 2},
        {{{7, 50}, {8, 30}}, 30, 5, "1:7+99 2:me+98 2:8+98 ", 2},                   // the server's list is full
        {{{7, 50}, {8, 40}, {9, 30}}, 30, -1, "1:7+99 2:8+98 3:me+97 3:9+97 ", 3},  // the player has no rank yet
        {{}, 30, -1, "-1:me+0 ", -1},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.list);
        Enter();
        Receive(one.listed, one.myScore, one.myRank);
        EXPECT_EQ(List(), one.list);
        EXPECT_EQ(LeaderboardModel::GetCurrentRank(RANK_TYPE_LEVEL), one.mine);
    }
}

TEST_F(Leaderboard, ArrowsCompareWithTheRanksStoredOnThisDevice)
{
    LocalCache::Init(PlayerData::UserID());
    Enter();
    Receive({{7, 50}, {8, 40}, {9, 30}}, 3, 90);
    LeaderboardModel::SaveRankData();
    Enter();  // the next login
    Receive({{9, 60}, {7, 50}, {8, 40}}, 3, 90);
    EXPECT_EQ(List(), "1:9+2 2:7-1 3:8-1 ");
    Receive({{9, 60}, {8, 55}, {7, 50}}, 3, 90);
    Receive({{9, 60}, {8, 55}, {7, 50}}, 3, 90);
    EXPECT_EQ(List(), "1:9+0 2:8+0 3:7+0 ");
}

TEST_F(Leaderboard, APlayerWithoutARankHasNoArrow)
{
    Receive({{7, 50}, {me, 40}}, 40, 2);
    Receive({{7, 50}, {8, 45}}, 40, -1);
    EXPECT_EQ(LeaderboardModel::MyRankData(RANK_TYPE_LEVEL)->rankingChange, 0);
    Receive({}, 40, -1);
    Receive({{7, 50}, {me, 50}}, 50, 2);
    EXPECT_EQ(List(), "1:me+99 1:7+0 ") << "no rank counts as the rank -1";
}

TEST_F(Leaderboard, ANewcomerIsRankedByLevelButNotYetByTaskStars)
{
    for (RANK_TYPE type : {RANK_TYPE_LEVEL, RANK_TYPE_TASK}) LeaderboardModel::RequestRankData(type);
    Step(0.1);
    EXPECT_GT(LeaderboardModel::GetCurrentRank(RANK_TYPE_LEVEL), 0);
    EXPECT_EQ(LeaderboardModel::GetCurrentRank(RANK_TYPE_TASK), -1) << "the avatar for a place there is a present";
}

TEST_F(Leaderboard, ShowsThePlayersNewName)
{
    LeaderboardModel::RequestAllRankData();
    Step(0.5);
    PlayerModel::ModifyName("Quill", 0);
    Step(2);
    EXPECT_EQ(LeaderboardModel::MyRankData(RANK_TYPE_LEVEL)->info->player_data().name(), "Quill");
}

TEST_F(Leaderboard, IsRequestedOnceAnHourHoweverOftenTheGameStarts)
{
    NetAPI::TakeServerTime("1709640000000");
    LeaderboardModel::RequestAllRankData();
    EXPECT_EQ(LeaderboardModel::GetCountDownTime(), "01:00:00");
    Step(600);
    LeaderboardModel::RequestAllRankData();
    EXPECT_EQ(LeaderboardModel::GetCountDownTime(), "00:50:00");
    Restart();
    NetAPI::TakeServerTime("1709648600000");  // 2 h 23 min 20 s after the first time
    LeaderboardModel::RequestAllRankData();
    EXPECT_EQ(LeaderboardModel::GetCountDownTime(), "00:36:40");
}

TEST_F(Leaderboard, ATapOnAnAvatarLeadsToTheCardAndToTheReport)
{
    LeaderboardModel::RequestAllRankData();
    Step(0.5);
    Show("LeaderboardUI");
    Picture("Leaderboard");
    Tap("LeaderboardUI/levelBtn");
    Picture("LeaderboardLevels");
    Tap("LeaderboardUI/scrollComponent/avatarButton");
    ASSERT_TRUE(Visible("PlayerMsgUI/moreInfoButton"));
    Picture("PlayerMsg");
    Tap("PlayerMsgUI/moreInfoButton");
    Step(0.5);
    EXPECT_FALSE(Visible("PlayerMsgUI"));
    ASSERT_TRUE(Visible("PlayerDetailedInforUI"));
    const LeaderboardData& first = *LeaderboardModel::RankDic(RANK_TYPE_LEVEL).front();
    EXPECT_EQ(Text("PlayerDetailedInforUI/nameText"), first.info->player_data().name());
    EXPECT_TRUE(Visible("PlayerDetailedInforUI/monsterInfoList_0/haveMonster"));
    Picture("PlayerCard");
    driver->Press(engine::Key::Escape);
    Step(0.5);
    EXPECT_FALSE(Visible("PlayerDetailedInforUI"));
    EXPECT_TRUE(Visible("LeaderboardUI"));

    const LeaderboardData& second = *LeaderboardModel::RankDic(RANK_TYPE_LEVEL).at(1);
    for (const LeaderboardData* asked : {&first, &second}) {  // the second request comes before the first answer
        PlayerDetailedInforUICtrl::AskFor(asked->UserID());
    }
    Step(0.5);
    EXPECT_EQ(Text("PlayerDetailedInforUI/nameText"), second.info->player_data().name());
    Tap("PlayerDetailedInforUI/confirmButton");

    Tap("LeaderboardUI/scrollComponent/avatarButton");
    driver->Tap("PlayerMsgUI/moreInfoButton");
    driver->Tap(engine::Vec2(1300, 20));  // closes the bubble before the card has come
    Step(1);
    EXPECT_FALSE(Visible("PlayerMsgUI"));
    EXPECT_FALSE(Visible("PlayerDetailedInforUI")) << "the player has gone on meanwhile";

    Tap("LeaderboardUI/scrollComponent/avatarButton");
    Tap("PlayerMsgUI/reportButton");
    Picture("Report");
    Tap("ReportPanelUI/reportOkButton");
    Step(0.5);
    EXPECT_TRUE(Visible("TipInforUI"));
    EXPECT_FALSE(Visible("ReportPanelUI"));
}

TEST(Report, StaysOpenForAnotherPlayer)
{
    TestGame game;
    ReportPanelUI::Open({.userName = "Ann", .userId = 7});
    game.Step(0.5);
    game.driver->Tap("ReportPanelUI/reportOkButton");
    ReportPanelUI::Open({.userName = "Bea", .userId = 8});  // before the answer about the first player
    game.Step(0.5);
    EXPECT_TRUE(game.Visible("TipInforUI")) << "no thanks for the first report";
    EXPECT_TRUE(game.Visible("ReportPanelUI"));
}

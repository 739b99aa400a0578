#include <network.pb.h>

#include <set>

#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/AllianceDamageRankingModel.h"
#include "game/features/boss-war/AllianceDamageRankingUICtrl.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/storage/LocalCache.h"
#include "game/tables/AllianceRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/map/SmallMap.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

// A player who has joined the alliance of beginners.
struct AllianceBosses : testing::Test, SmallMap {
    AllianceBosses() : SmallMap({"......", "......", "......"})
    {
        server.Now = [this] { return now; };
        NetAPI::RequestTimeStamp([] {});
        Step(0.1);
        LeagueModel::LoadGameDataFromServer();
        Join_alliance_event join;
        join.set_alliance_id(901);
        Join_alliance_response joined = AskServer<Join_alliance_response>(server, eCTS_ALLIANCE_JOIN, join);
        LeagueModel::JoinLeague(joined.data());
        Step(0.1);
    }
    Alliance_boss_level_response Ask(ACT_BOSS_LEVEL_DATA_TYPE type, int32_t level, int32_t gems = 0,
                                     uint64_t damage = 0)
    {
        Alliance_boss_level_event event;
        event.set_type(type);
        event.set_attack_level(uint32_t(level));
        event.set_use_diamond(uint32_t(gems));
        event.set_attack_value(damage);
        return AskServer<Alliance_boss_level_response>(server, eCTS_ALLIANCE_LEVEL_BOSS, event);
    }
    void Reload()
    {
        LeagueBossUIModel::LoadServerData();
        Step(0.1);
    }
    int32_t Present() { return LeagueBossUIModel::GetIsAttackingBoss() + 1; }
    BossState StateOf(int32_t level)
    {
        return LeagueBossUIModel::AllLeagueBossItemDataList().at(size_t(level) - 1).state;
    }
    // Begins a fight, pays its present price, and reports the damage.
    Alliance_boss_level_response Fight(int32_t level, uint64_t damage)
    {
        Update_material_event gift;
        gift.add_list()->set_data_type(MATERIAL_DIAMOND);
        gift.mutable_list(0)->set_count(1000);
        AskServer<Game_common_response>(server, eCTS_GAMESER_UPDATE_MATERIAL, gift);
        Reload();
        EXPECT_EQ(Ask(ACT_BOSS_LEVEL_TYPE_ATTACK, level, LeagueBossReadyModel::GetCostDiamondCount()).status(),
                  GAME_COMMON_STATUS_SUCCESS);
        return Ask(ACT_BOSS_LEVEL_TYPE_ATTACK_RESULT, level, 0, damage);
    }

    int64_t now = 1'800'000'000'000;
};

}  // namespace

TEST_F(AllianceBosses, AreFoughtOneAfterAnother)
{
    int32_t level = Present(), ceiling = LeagueModel::MaxBossLevel();
    ASSERT_LE(level, ceiling);
    EXPECT_EQ(StateOf(level), BossState::Attacking);
    EXPECT_EQ(StateOf(ceiling + 1), BossState::Locked);
    if (level < ceiling) EXPECT_EQ(StateOf(level + 1), BossState::Waiting);
    EXPECT_EQ(Ask(ACT_BOSS_LEVEL_TYPE_ATTACK, level + 1).status(), GAME_COMMON_STATUS_BOSS_ALREADY_DEAD)
        << "a boss could be skipped";

    Alliance_boss_level_response hit = Fight(level, 10);
    EXPECT_FALSE(hit.boss_data().is_dead());
    Reload();
    EXPECT_LT(LeagueBossUIModel::AllLeagueBossItemDataList()[size_t(level) - 1].life, 1);
    Alliance_boss_level_response again = Ask(ACT_BOSS_LEVEL_TYPE_ATTACK_RESULT, level, 0, 10);
    EXPECT_EQ(again.status(), GAME_COMMON_STATUS_SUCCESS);
    EXPECT_EQ(again.boss_data().cur_hd(), hit.boss_data().cur_hd()) << "a fight counted twice";
    EXPECT_EQ(Ask(ACT_BOSS_LEVEL_TYPE_ATTACK_RESULT, level + 1, 0, 10).status(), GAME_COMMON_STATUS_FAILED)
        << "a fight counted that was never begun or paid for";

    EXPECT_TRUE(Fight(level, 1'000'000'000).boss_data().is_dead());
    Reload();
    EXPECT_EQ(StateOf(level), BossState::Dead);
    Get_mail_list_response letters = AskServer<Get_mail_list_response>(server, eCTS_MESSAGE_GET_MAIL_LIST);
    EXPECT_EQ(letters.list().list(letters.list().list_size() - 1).title_id(), 28400105u)
        << "the last letter does not bring the player's share";
}

TEST_F(AllianceBosses, TheAllianceRisesWithItsLastBossAndShowsItOnce)
{
    auto shows = [&] {
        Alliance_data_event event;
        event.set_alliance_id(901);
        return AskServer<Alliance_data_response>(server, eCTS_ALLIANCE_GET_DATA, event).display_level_up();
    };
    EXPECT_FALSE(shows());
    int32_t ceiling = LeagueModel::MaxBossLevel(), level = LeagueModel::BaseData()->level;
    for (int32_t boss = Present(); boss <= ceiling; boss++) Fight(boss, 1'000'000'000);
    LeagueModel::ClientRequest_OwnerLeagueData();
    Step(0.1);
    EXPECT_EQ(LeagueModel::BaseData()->level, level + 1);
    EXPECT_EQ(StateOf(ceiling + 1), BossState::Attacking);
    ASSERT_TRUE(shows());
    Show("LeagueUI");
    driver->Find("LeagueUI/joinedTab_3/button")->Get<Button>()->Click();
    Step(0.5);
    EXPECT_TRUE(Visible(Format("LeagueUI/bossList/row_{0}/lockGroup", ceiling)))
        << "the new boss is open before it is unlocked";
    driver->Find("LeagueUI/leagueUpgradePanel/okButton")->Get<Button>()->Click();
    Step(0.5);
    Picture("LeagueBossPanel_locked");
    Step(1.5);
    EXPECT_TRUE(Visible("LeagueUI/bossPanel"));
    EXPECT_FALSE(Visible("LeagueUI/leagueUpgradePanel"));
    EXPECT_FALSE(shows());
}

TEST_F(AllianceBosses, TheFirstAttackOfADayIsFreeAndEachFurtherOneDearer)
{
    const int32_t prices[] = {0, 10, 20, 40, 80, 160, 320, 320};
    int32_t level = Present();
    for (int32_t price : prices) {
        Reload();
        EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), price);
        Fight(level, 0);
    }
    EXPECT_EQ(Ask(ACT_BOSS_LEVEL_TYPE_ATTACK, level).status(), GAME_COMMON_STATUS_FAILED) << "another attack was free";
    now += 86'400'000;
    Step(35);
    Reload();
    EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), 0);
    EXPECT_TRUE(LeagueBossUIModel::ShowTip());
}

TEST_F(AllianceBosses, ThePlayerPicksHisDragonsAndBeatsTheBoss)
{
    LeagueModel::ClientRequest_OwnerLeagueData();
    for (int32_t x = 0; x < 3; x++) MapMgr::AddMapObjectOnPosition(Point{x, 1}, 50106 + x);
    LeagueBossReadyModel::InitData();
    Show("LeagueUI");
    Tap("LeagueUI/joinedTab_3");
    Step(0.5);
    Picture("LeagueBossPanel");
    Tap("LeagueUI/bossItemButton");
    Tap("LeagueUI/conserveButton");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LeagueBossUI)) << "the fight began without any dragon";
    for (const LineUpDragon& dragon : std::vector(LeagueBossReadyModel::Candidates().Shown())) {
        if (dragon) LeagueBossReadyModel::Join(dragon);
    }
    Picture("LeagueBossReadyUI");
    Tap("LeagueUI/conserveButton");
    Step(0.5);
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::LeagueBossUI));
    Step(8);
    Picture("LeagueBossUI");
    EXPECT_LT(driver->Find("LeagueBossUI/allPlunderList_0/bloodVolume")->Get<VeliskSlider>()->Value(), 1);
    for (int second = 0; second < 70 && LeagueWarModel::State() != LeagueWarProgressState::Null; second++) Step(1);
    Step(2);
    Picture("LeagueWarSettlement");
    driver->Press(engine::Key::Escape);
    Step(1.5);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::LeagueUI));
    EXPECT_EQ(StateOf(1), BossState::Dead);
    EXPECT_EQ(StateOf(2), BossState::Attacking);
    EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), 10);
    Picture("LeagueBossPanel_after");
}

TEST_F(AllianceBosses, KeepsTheLineUpOpenThoughOthersBeatTheBossMeanwhile)
{
    LeagueModel::ClientRequest_OwnerLeagueData();
    Show("LeagueUI");
    Tap("LeagueUI/joinedTab_3");
    Step(0.5);
    Tap("LeagueUI/bossItemButton");
    ASSERT_TRUE(Visible("LeagueUI/leagueBossReadyUI"));
    Fight(Present(), 1'000'000'000);
    Reload();
    Step(0.5);
    EXPECT_TRUE(Visible("LeagueUI/leagueBossReadyUI"));
}

TEST_F(AllianceBosses, PlayerWhoWasSentAwayLearnsItWhenHeAttacks)
{
    MapMgr::AddMapObjectOnPosition(Point{0, 1}, 50106);
    LeagueBossReadyModel::InitData();
    LeagueBossReadyModel::Join(LeagueBossReadyModel::Candidates().Shown().at(0));
    AskServer<Game_common_response>(server, eCTS_ALLIANCE_QUIT);
    LeagueBossReadyModel::Attack([] {});
    Step(0.5);
    EXPECT_FALSE(LeagueModel::LeaguePlayer());
}

// Neither the festival's notice nor a link takes the player away from the fight.
TEST_F(AllianceBosses, ReturnsToTheMainScreenThoughAFestivalEndsMeanwhile)
{
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    Show("MainUI");
    Show("LeagueUI");
    WorldWarMgr::InitLeagueBoss();
    for (const char* link : {"MainUI", "PlunderUI"}) ZendraNativeCallGame::Call("GotoUI", link);
    MonthlyActivityModel::CloseAllActivityAction(MonthlyActivityType::Task);
    Tap("MonthActivityOverUI/closeButton");
    Step(0.5);
    ASSERT_EQ(UIMgr::CurrentUI()->Name(), UIDef::LeagueBossUI);
    WorldWarMgr::Recovery();
    Step(1.5);
    EXPECT_TRUE(driver->Find("MainUI")->IsActive());
}

TEST_F(AllianceBosses, TheRankingsTellWhoDidMostAndWhatItBrings)
{
    LeagueModel::ClientRequest_OwnerLeagueData();  // the server lets its simulated members fight before it answers
    Step(0.1);
    Fight(1, 700);
    AllianceDamageRankingUICtrl::Open(AllianceDamageRankingType::Boss, 1);
    Step(0.5);
    const auto& members = AllianceDamageRankingModel::PlayerDamageRank(1);
    ASSERT_GT(members.size(), 1u);
    for (size_t i = 1; i < members.size(); i++) EXPECT_GE(members[i - 1].hurtValue, members[i].hurtValue);
    EXPECT_EQ(std::ranges::count(members, 700, &AllianceDamageRankingItemData::hurtValue), 1);
    EXPECT_FALSE(members.front().rewardList.empty());
    EXPECT_FALSE(Visible("AllianceDamageRankingUI/emptyTip"));
    Picture("AllianceDamageRankingUI_Boss");

    AllianceDamageRankingUICtrl::Open(AllianceDamageRankingType::Alliance);
    Step(1);
    EXPECT_EQ(AllianceDamageRankingModel::AlliaceDamageRankList().size(), 5u);
    EXPECT_TRUE(Visible("AllianceDamageRankingUI/timeText"));
    int64_t left = TimerMgr::GetRemainTimeToLong(AllianceDamageRankingModel::AllianceRankEndTimer());
    EXPECT_EQ((TimerMgr::GetMillisecond() + left) / 1000 % 86400, 0) << "the ranking does not end at midnight";
    Picture("AllianceDamageRankingUI_Alliance");
}

TEST_F(AllianceBosses, EachWeekTheAlliancesAreRewardedOnce)
{
    auto rewards = [this] {
        auto letters = AskServer<Get_mail_list_response>(server, eCTS_MESSAGE_GET_MAIL_LIST);
        return std::ranges::count(letters.list().list(), 28400107u, &Mail_data::title_id);
    };
    auto rank = [this] { return AskServer<Alliance_rank_response>(server, eCTS_RANK_REQUEST_ALLIANCE_RANK); };
    Alliance_rank_response before = rank();
    ASSERT_EQ(before.data_size(), 5);
    EXPECT_EQ(rewards(), 0);
    now = (int64_t(before.settlement_time()) + 20 * 3600) * 1000;  // in the evening
    EXPECT_EQ(rewards(), 1) << "the player's first look into the mailbox does not find the reward";
    Alliance_rank_response after = rank();
    rank();
    EXPECT_EQ(rewards(), 1);
    EXPECT_EQ(after.settlement_time(), before.settlement_time() + 7 * 86400);
    ASSERT_EQ(after.data_size(), 5) << "what the members have done since midnight is missing";
    EXPECT_LT(after.data(0).score(), before.data(0).score()) << "the new week began with the old damage";

    now -= 28 * 86'400'000ll;  // the clock is set back
    EXPECT_EQ(rewards(), 0);
    now += 7 * 86'400'000;
    EXPECT_EQ(rewards(), 1) << "there is no reward until the former week has come";
}

TEST_F(AllianceBosses, NotOnlyTheStrongestAllianceWinsTheRanking)
{
    std::set<uint32_t> winners;
    for (int week = 0; week < 20; week++, now += 7 * 86'400'000) {
        winners.insert(AskServer<Alliance_rank_response>(server, eCTS_RANK_REQUEST_ALLIANCE_RANK).data(0).allnc_id());
    }
    EXPECT_GT(winners.size(), 1u);
}

TEST_F(AllianceBosses, TheLineUpOutlastsTheProgram)
{
    LocalCache::Init(7);
    LeagueBossReadyModel::LoadPlunderFromLocalCache();
    for (int32_t x = 0; x < 3; x++) MapMgr::AddMapObjectOnPosition(Point{x, 1}, 50106 + x);
    LeagueBossReadyModel::InitData();
    LineUpDragon second = LeagueBossReadyModel::Candidates().Shown()[1];
    LeagueBossReadyModel::Join(LeagueBossReadyModel::Candidates().Shown()[0]);
    LeagueBossReadyModel::Join(second);
    LeagueBossUIModel::SetShowTip(false);
    LeagueBossReadyModel::OnCancelLineUp(LeagueBossReadyModel::BattleLineUpList()[0]);
    LocalCache::CloseDBConnection();  // the changes below are not saved
    LeagueBossReadyModel::OnCancelLineUp(second);
    LeagueBossUIModel::SetShowTip(true);
    LeagueBossUIModel::SetRoundEnd(0);

    LocalCache::Init(7);
    LeagueBossReadyModel::LoadPlunderFromLocalCache();
    LeagueBossReadyModel::InitData();
    EXPECT_FALSE(LeagueBossReadyModel::BattleLineUpList()[0]);
    ASSERT_TRUE(LeagueBossReadyModel::BattleLineUpList()[1]);
    EXPECT_EQ(LeagueBossReadyModel::BattleLineUpList()[1]->monsterOnlyId, second->monsterOnlyId);
    EXPECT_FALSE(LeagueBossUIModel::ShowTip());

    TimerMgr::ClearAllTimer();  // the next round begins while the game is closed
    now += 86'400'000;
    NetAPI::RequestTimeStamp([] {});
    Step(0.1);
    Reload();
    EXPECT_TRUE(LeagueBossUIModel::ShowTip()) << "nothing tells the player of his free attack";
    LeagueBossUIModel::SetShowTip(false);
    Reload();
    EXPECT_FALSE(LeagueBossUIModel::ShowTip());
}

#include "game/core/PlayerData.h"

#include <network.pb.h>

#include "game/core/TimerMgr.h"
#include "game/net/NetAPI.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

namespace {

// A player as the server sends one, at the first VIP level and the first level.
struct Loaded {
    explicit Loaded(int32_t ap = 0, int32_t nextApTime = 0)
    {
        NetAPI::TakeServerTime("1709640000000");
        GameProto::Player_data player;
        player.set_vip_level(uint32_t(TableDataMgr::GetAllVIPDatas().front()->id));
        GameProto::Essential_data essential;
        essential.set_level(uint32_t(TableDataMgr::GetAllRoleExpDatas().front()->id));
        GameProto::AP_data points;
        points.set_ap(uint32_t(ap));
        if (nextApTime) points.set_next_ap_time(uint64_t(TimerMgr::GetSeconds() + nextApTime));
        PlayerModel::LoadGameDataFromServer(1000, 500, player, essential, points, 0);
    }
};

const VIPData& FirstVip() { return *TableDataMgr::GetAllVIPDatas().front(); }

}  // namespace

TEST(PlayerData, ALargeGainRaisesSeveralLevelsUpToTheLast)
{
    TestGame game;
    Loaded player;
    const auto& rows = TableDataMgr::GetAllRoleExpDatas();
    std::vector<int32_t> told, expected{rows[1]->id, rows[2]->id, rows[3]->id};
    PlayerData::Event_LevelChanged().Add([&](int32_t level) { told.push_back(level); });
    PlayerData::SetCurrentExp(rows[0]->exp + rows[1]->exp + rows[2]->exp + 5);
    EXPECT_EQ(told, expected);
    EXPECT_EQ(PlayerData::CurrentExp(), 5);

    PlayerData::SetCurrentExp(INT32_MAX);
    EXPECT_EQ(PlayerData::Level(), rows.back()->id);
    EXPECT_GT(PlayerData::CurrentExp(), rows.back()->exp);
}

TEST(PlayerData, AVipLevelBringsItsPrivileges)
{
    TestGame game;
    Loaded player;
    const VIPData& next = *TableDataMgr::GetAllVIPDatas()[1];
    std::string order;
    PlayerData::Event_StoneCeilingChanged().Add([&](int32_t) { order += "stone "; });
    PlayerData::Event_GoldCeilingChanged().Add([&](int32_t) { order += "gold "; });
    PlayerData::Event_VIPLevelChange().Add([&](int32_t) { order += "level"; });
    PlayerData::SetVipScore(FirstVip().exp + 1);
    EXPECT_EQ(order, "stone gold level");
    EXPECT_EQ(PlayerData::VipLevel(), next.id);
    EXPECT_EQ(PlayerData::VipScore(), 1);
    EXPECT_EQ(PlayerData::GoldCeiling(), 1000 + next.resourcesLimit);
    EXPECT_EQ(PlayerData::APCeiling(), next.apLimit);
    PlayerData::SetVipScore(1);
    EXPECT_TRUE(TestLog::Contains("错误,VIP经验减少"));
}

TEST(PlayerData, StaminaRecoversWhileTheGameIsClosed)
{
    const int32_t period = FirstVip().apRecoverTime, limit = FirstVip().apLimit;
    struct Case {
        int32_t ap, nextApTime, after, next;
    };
    const std::vector<Case> cases{
        {3, -period - period / 2, 5, period - period / 2},  // the second of two points came back half a period ago
        {3, period / 2, 3, period / 2},
        {limit - 1, -period, limit, 0},
        {limit + 7, 0, limit + 7, 0},  // points were bought beyond the limit
        {3, 0, 3, 0},                  // the server says that no point is on its way
    };
    for (const Case& c : cases) {
        TestGame game;
        Loaded player(c.ap, c.nextApTime);
        EXPECT_EQ(PlayerData::CurrentAP(), c.after);
        int64_t next = PlayerData::ApRecoverTimestamp();
        EXPECT_EQ(next ? next - TimerMgr::GetSeconds() : 0, c.next);
    }
}

TEST(PlayerData, LoadingTheGameAgainReplacesTheTimeOfTheNextStaminaPoint)
{
    TestGame game;
    Loaded earlier(3, 5);
    Loaded player(3, 60);
    game.Step(6);
    EXPECT_EQ(PlayerData::CurrentAP(), 3);
    game.Step(60);
    EXPECT_EQ(PlayerData::CurrentAP(), 4);
}

TEST(PlayerData, StaminaRecoversWhileTheGameStandsStill)
{
    TestGame game;
    Loaded player(FirstVip().apLimit);
    const int32_t period = FirstVip().apRecoverTime;
    PlayerData::SetCurrentAP(5);
    auto standStill = [&](int64_t seconds) {
        NetAPI::TakeServerTime(std::to_string(TimerMgr::GetMillisecond() + seconds * 1000));
        game.Step(0.1);
    };
    standStill(3 * period - 10);
    EXPECT_EQ(PlayerData::CurrentAP(), 7);
    game.Step(11);
    EXPECT_EQ(PlayerData::CurrentAP(), 8) << "the next point, which was nearly due, did not come back in time";
    standStill(100 * period);
    EXPECT_EQ(PlayerData::CurrentAP(), FirstVip().apLimit);
}

TEST(PlayerData, SpendingStaminaDoesNotDelayTheNextPoint)
{
    TestGame game;
    Loaded player(FirstVip().apLimit);
    const int32_t period = FirstVip().apRecoverTime;
    PlayerData::SetCurrentAP(5);
    game.Step(period - 10);
    PlayerData::SetCurrentAP(3);
    game.Step(11);
    EXPECT_EQ(PlayerData::CurrentAP(), 4);
    game.Step(period);
    EXPECT_EQ(PlayerData::CurrentAP(), 5);

    // Stamina that was bought beyond the limit stays, and none recovers meanwhile.
    PlayerData::SetCurrentAP(FirstVip().apLimit + 7);
    EXPECT_EQ(PlayerData::ApRecoverTimestamp(), 0);
    game.Step(period + 1);
    EXPECT_EQ(PlayerData::CurrentAP(), FirstVip().apLimit + 7);
}

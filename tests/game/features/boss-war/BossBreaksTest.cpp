#include <network.pb.h>

#include "engine/assets/Database.h"
#include "engine/assets/Files.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/boss-war/LeagueWarReport.h"
#include "game/features/squads/HurtInformationModel.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/PlayerModel.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/boot/Program.h"
#include "tests/TestLog.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

// A member of an alliance, whose dragons are lined up against the alliance's boss.
struct BossBreaks : testing::Test, Program {
    BossBreaks()
    {
        server.emplace(disk.Path("bosses.db"), "Map_Nest@10");
        // Noon before three days without festivals.
        server->SetClock(1801224000000);
        UntilTheIslandStands();
        driver->Step(1);
        Join_alliance_event join;
        join.set_alliance_id(901);
        LeagueModel::JoinLeague(AskServer<Join_alliance_response>(*server, eCTS_ALLIANCE_JOIN, join).data());
        LineUpAll();
    }
    void LineUpAll()
    {
        for (const LineUpDragon& dragon : std::vector(LeagueBossReadyModel::Candidates().Shown())) {
            if (dragon) LeagueBossReadyModel::Join(dragon);
        }
        driver->Step(1);
    }
    Alliance_boss_level_response AtTheServer()
    {
        Alliance_boss_level_event event;
        event.set_type(ACT_BOSS_LEVEL_TYPE_RANK);
        event.set_attack_level(uint32_t(LeagueWarModel::LevelId()));
        return AskServer<Alliance_boss_level_response>(*server, eCTS_ALLIANCE_LEVEL_BOSS, event);
    }
    void ChooseBoss()
    {
        UIMgr::ShowUI(UIDef::LeagueUI);
        driver->Step(1);
        driver->Tap("LeagueUI/joinedTab_3/button");
        driver->Step(1);
        driver->Tap("LeagueUI/bossItemButton");
        driver->Step(1);
    }
    void Attack()
    {
        ChooseBoss();
        bool isPaid = driver->Visible("LeagueUI/costGemButton");
        driver->Tap(isPaid ? "LeagueUI/costGemButton" : "LeagueUI/conserveButton");
        driver->Step(0.5);
    }
    uint64_t HurtAtTheServer()
    {
        Alliance_boss_level_response boss = AtTheServer();
        for (const Attack_boss_data& one : boss.attack_list()) {
            if (int32_t(one.user_id()) == PlayerData::UserID()) return one.attack_value();
        }
        return 0;
    }
    void StartAgain()
    {
        Kill();
        ASSERT_TRUE(LeagueModel::LeaguePlayer());
    }
    void LoseTheAnswer()
    {
        losesAnswers = false;
        listener->HangUp();
        driver->Step(6);
        Until([] { return !MapMgr::IsMapInitialzeLoading() && LeagueModel::LeaguePlayer(); });
        driver->Step(1);
    }
};

TEST_F(BossBreaks, AnAttackWhoseAnswerWasLostWaitsForThePlayer)
{
    losesAnswers = true;
    Attack();
    LoseTheAnswer();
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LeagueBossUI));
    EXPECT_EQ(AtTheServer().attack_count(), 1u);
    EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), 0) << "the attack would have to be paid for again";
    Attack();
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::LeagueBossUI));
    EXPECT_EQ(AtTheServer().attack_count(), 1u);

    // The answer about the fight's result may be lost as well.
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; });
    driver->Step(5);
    losesAnswers = true;
    driver->Tap("LeagueBossUI/exitButton");
    driver->Step(0.5);
    LoseTheAnswer();
    driver->Step(2);
    uint64_t hurt = 0;
    for (const auto& dragon : HurtInformationModel::SelfList()) hurt += uint64_t(dragon.hurtValue);
    EXPECT_GT(hurt, 0u);
    EXPECT_EQ(HurtAtTheServer(), hurt);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
    EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), 10);
}

TEST_F(BossBreaks, AFightIsRewardedThoughThePlayerBeganTheNextBeforeItsAnswer)
{
    for (bool isKilled : {false, true}) {
        Attack();
        Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; });
        driver->Step(5);
        size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
        losesAnswers = true;
        driver->Tap("LeagueBossUI/exitButton");
        driver->Step(1);
        driver->Press(engine::Key::Enter);
        driver->Step(1);
        Attack();
        losesAnswers = false;
        isKilled ? StartAgain() : LoseTheAnswer();
        driver->Step(3);
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1) << isKilled;
    }
}

TEST_F(BossBreaks, AnAttackThatWasPaidForOutlivesTheDay)
{
    Attack();
    Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; });
    EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), 10) << "the next attack seems free for a while";
    driver->Tap("LeagueBossUI/exitButton");
    driver->Step(1);
    driver->Tap("LeagueBossUI/confirmButton");
    PlayerModel::ChangePlayerDataSendServer(MATERIAL_DIAMOND, 0, 100);
    driver->Step(2);
    int32_t gems = PlayerData::CurrentGem(), price = LeagueBossReadyModel::GetCostDiamondCount();
    ASSERT_GT(price, 0);
    ChooseBoss();
    losesAnswers = true;
    driver->Tap("LeagueUI/costGemButton");
    driver->Step(0.5);
    server->SetClock(server->Now() + 86400'000);
    StartAgain();
    EXPECT_EQ(PlayerData::CurrentGem(), gems - price);
    UIMgr::HideUI(UIDef::PlunderInitialPromptUI);  // closes the report about raids on the island
    Attack();
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::LeagueBossUI));
    EXPECT_EQ(AtTheServer().attack_count(), 0u) << "yesterday's attack took the place of today's free one";
}

TEST_F(BossBreaks, AnUnfinishedFightMakesOnlyItsOwnBossFree)
{
    LeagueBossReadyModel::KeepForLater({.level = 2, .hasBegun = true});
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_GET_DATA);
    auto reply = AskServer<Alliance_boss_level_response>(*server, eCTS_ALLIANCE_LEVEL_BOSS, event);
    reply.set_attack_count(1);
    ASSERT_FALSE(reply.data().level_list(0).is_dead()) << "the first boss is dead";
    LeagueBossReadyModel::LoadDataFromServer(reply);
    EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), 10);

    LeagueBossReadyModel::KeepForLater({.level = 1, .hasBegun = true});
    std::ranges::reverse(*reply.mutable_data()->mutable_level_list());
    LeagueBossReadyModel::LoadDataFromServer(reply);
    EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), 0) << "the boss was not found in a list of another order";
}

TEST_F(BossBreaks, AnAttackWhoseAnswerIsLateBeginsThoughThePlayerHasClosedTheWindow)
{
    isSlow = true;
    Attack();
    driver->Tap("LeagueUI/leagueBossReadyUI/closeButton");
    driver->Step(0.5);
    UIMgr::HideUI(UIDef::LeagueUI);
    UIMgr::ShowUI(UIDef::MailUI);
    isSlow = false;
    Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; });
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::LeagueBossUI));
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MailUI));
}

TEST_F(BossBreaks, AnAttackWhoseAnswerIsLateWaitsWhenTheLineUpIsEmpty)
{
    isSlow = true;
    Attack();
    for (const LineUpDragon& dragon : LineUp(LeagueBossReadyModel::BattleLineUpList())) {
        if (dragon) LeagueBossReadyModel::OnCancelLineUp(dragon);
    }
    isSlow = false;
    Until([] { return LeagueBossReadyModel::AttackCount() == 1; });
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LeagueBossUI));
    LineUpAll();
    driver->Tap("LeagueUI/conserveButton");
    driver->Step(0.5);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::LeagueBossUI));
    EXPECT_EQ(AtTheServer().attack_count(), 1u);
}

TEST_F(BossBreaks, AFightEndsWithTheProgram)
{
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    Attack();
    Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; });
    StartAgain();
    EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), 10) << "the attack can be fought again for free";
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls);

    PlayerModel::ChangePlayerDataSendServer(MATERIAL_DIAMOND, 0, 10);
    Attack();
    Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; });
    driver->Step(5);
    loop->Handle({engine::InputEvent::Kind::Close});  // the damage done until the window is closed counts
    for (int time = 0; time < 2; time++) {
        StartAgain();
        EXPECT_GT(HurtAtTheServer(), 0u);
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
        EXPECT_EQ(LeagueBossReadyModel::GetCostDiamondCount(), 20);
    }
}

TEST_F(BossBreaks, BeginsThoughTheDiskIsFull)
{
    ChooseBoss();
    engine::Database other(engine::Files::Persistent(engine::Format("{0}.db", PlayerData::UserID())));
    // Locks the database, so that the game cannot write, as on a full disk.
    engine::Database::Transaction writing(other);
    ExpectException("the dragons for the next boss");
    const LineUpDragon first = LeagueBossReadyModel::BattleLineUpList()[0];
    LeagueBossReadyModel::OnCancelLineUp(first);
    LeagueBossReadyModel::Join(first);
    driver->Tap("LeagueUI/conserveButton");
    driver->Step(2);
    EXPECT_EQ(LeagueWarModel::State(), LeagueWarProgressState::Start);
}

}  // namespace

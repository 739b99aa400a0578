#include <network.pb.h>

#include "engine/input/Input.h"
#include "game/core/GlobalVariable.h"
#include "game/features/boss-war/LeagueBossWarMgr.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/players/PlayerDetailedInforUICtrl.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/tables/CommonRows.h"
#include "game/tables/RaidRows.h"
#include "server/Neighbours.h"
#include "tests/game/features/raids/Raid.h"
#include "tests/game/map/ServerCopy.h"

using Model = PlunderInProgressModel;

TEST(Raid, ShowsLastWeeksBestByNamesThatThePlayerCanRead)
{
    TestGame game;
    game.language = "English";
    game.Restart();
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.5);
    ASSERT_FALSE(PlunderArenaUIModel::LastLeaders().empty());
    const std::string& best = PlunderArenaUIModel::LastLeaders()[0].name;
    EXPECT_TRUE(std::ranges::all_of(best, [](char letter) { return letter > 0; })) << best;
}

TEST(Raid, AndADuelNeverBeginTogether)
{
    Raid game;
    const int32_t gems = PlayerData::CurrentGem();
    const auto duel = [] { PlunderArenaUIModel::PlunderBattleStart(int32_t(Neighbours::All()[0].id)); };
    game.Row<ConstValue>(1404).value = 10;
    game.Show("PlunderUI");
    game.driver->Tap(game.driver->PlaceOf("PlunderUI/plunderButton"));
    duel();
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LinkServerUI)) << "two opponents are sought at once";
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderInProgressUI); }));
    game.Step(3);
    duel();  // from a card that is still open
    game.Step(3);
    EXPECT_EQ(LeagueWarModel::State(), LeagueWarProgressState::Null);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::PlunderBattleUI));
    EXPECT_EQ(PlayerData::CurrentGem(), gems);
}

TEST(Raid, TheArenaKnowsItsRankingAlsoWhenTheGameBeginsInAChapter)
{
    TestGame game;
    GlobalVariable::SetGameState(GameState::LevelModel);
    PlunderArenaUIModel::InitDataFormServer();
    game.Step(0.2);
    EXPECT_FALSE(LeaderboardModel::RankDic(GameProto::RANK_TYPE_PLUNDER).empty());
}

TEST(Raid, TheArenaAsksForNoRankingInAWeekWithoutAContest)
{
    Raid game;
    GameProto::Plunder_rank_response none;
    none.mutable_week();
    game.server.Reply(none);
    PlunderArenaUIModel::InitDataFormServer();
    game.Show("PlunderUI");
    bool isAsked = false;
    game.server.Heard = [&](const MsgData& said) { isAsked |= said.cmd == NetAPIDef::eCTS_RANK_REQUEST_RANK_EVENT; };
    game.Tap("PlunderUI/arenaUIButton");
    EXPECT_FALSE(isAsked);
}

TEST(Raid, OpensNoCardForADuelInTheMiddleOfIt)
{
    enum { OnTheIsland, SeekingRevenge, InARaid };
    for (auto when : {OnTheIsland, SeekingRevenge, InARaid}) {
        Raid game;
        if (when == SeekingRevenge) PlunderUIModel::TakeRevenge(int32_t(Neighbours::All()[1].id));
        if (when == InARaid) game.Start();
        PlayerDetailedInforUICtrl::AskFor(int32_t(Neighbours::All()[0].id),
                                          {{PlunderArenaUIModel::ChallengeCost(), PlunderArenaUIModel::CanBeginDuel,
                                            PlunderArenaUIModel::PlunderBattleStart}});
        game.Step(1);
        EXPECT_EQ(UIMgr::IsOpen(UIDef::PlayerDetailedInforUI), when == OnTheIsland) << when;
    }
}

TEST(Raid, ADuelInTheArenaIsFoughtOutAndSettled)
{
    Raid game;
    std::string addedHere = DifferenceAtTheServer(game.server);
    game.Row<ConstValue>(1404).value = 10;
    game.Row<RankData>(2).needScore = 1;  // any victory leads into this grade
    game.EnterArena();
    game.Picture("PlunderArena");
    game.Tap("PlunderUI/allianceIconButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::LeagueDetailUI));
    UIMgr::HideUI(UIDef::LeagueDetailUI);
    game.Tap("PlunderUI/challengeButton");
    game.Tap("PlayerDetailedInforUI/plunderBattleButton");
    ASSERT_TRUE(game.Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; }));
    EXPECT_EQ(PlayerData::CurrentGem(), 100 - PlunderArenaUIModel::ChallengeCost());
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::PlunderBattleUI));
    EXPECT_FALSE(game.Visible("MainUI"));
    const auto& rivals = LeagueBossWarMgr::Fight().SquadOf(FightingCamp::EnemyCamp);
    EXPECT_EQ(rivals.size(), Neighbours::Find(uint32_t(Model::Enemy().id))->dragons.size());
    Vec3 island = CameraGestureMgr::Instance()->CameraPosition();
    game.driver->Drag({300, 300}, {900, 400});
    engine::Input::Handle({.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Up});
    game.Step(2);
    engine::Input::Handle({.kind = engine::InputEvent::Kind::FocusLost});
    EXPECT_EQ(CameraGestureMgr::Instance()->CameraPosition(), island) << "the player moved the island behind the duel";
    game.Picture("PlunderBattleUI");
    EXPECT_FALSE(game.Visible("PlunderBattleUI/enemyList_0/dieImage"));
    for (const auto& member : rivals) member.fighter->body.DeductionHP(1 << 30);
    game.Step(0.1);
    EXPECT_TRUE(game.Visible("PlunderBattleUI/enemyList_0/dieImage"));

    int32_t before = PlayerData::TrophyCount();
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
    EXPECT_GT(Model::StarMount(), 0);
    EXPECT_GT(PlayerData::TrophyCount(), before);
    EXPECT_TRUE(Model::AllCollectData().Empty());
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::SegmentChangeUI); }));
    game.Step(5);  // it closes by itself
    EXPECT_EQ(game.Text("PlunderSettlementUI/segmentLevelText"), "II");
    game.driver->Press(engine::Key::Enter);
    game.Step(2);
    EXPECT_TRUE(game.Visible("PlunderUI/challengeButton")) << "the ranking has closed";
    EXPECT_EQ(game.Text("PlunderUI/myRandTrophyMountText"), std::to_string(PlayerData::TrophyCount()));
    EXPECT_TRUE(game.Visible("MainUI"));
    EXPECT_EQ(PlunderBattleCombatRecordModel::PlunderHistoryAttackList().size(), 1u);
    EXPECT_EQ(DifferenceAtTheServer(game.server), addedHere);
}

TEST(Raid, AnImpatientWinnerSeesHisNewGradeInTheLobby)
{
    Raid game;
    game.Row<RankData>(2).needScore = 1;
    game.EnterArena();
    game.Tap("PlunderUI/challengeButton");
    game.Tap("PlayerDetailedInforUI/plunderBattleButton");
    ASSERT_TRUE(game.Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; }));
    for (const auto& member : LeagueBossWarMgr::Fight().SquadOf(FightingCamp::EnemyCamp)) {
        member.fighter->body.DeductionHP(1 << 30);
    }
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
    game.Step(3);
    while (UIMgr::IsOpen(UIDef::PlunderSettlementUI)) {
        game.driver->Tap("PlunderSettlementUI/returnPlunderButton");
        game.Step(0.1);
    }
    EXPECT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::SegmentChangeUI); }));
}

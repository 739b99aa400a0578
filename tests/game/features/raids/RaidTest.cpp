#include <network.pb.h>

#include "engine/scene/Scene.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/raids/CutOffRaid.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderDailyRewardModel.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/squads/RaidRules.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/purse/ComUtil.h"
#include "game/storage/LocalCache.h"
#include "game/tables/CommonRows.h"
#include "game/tables/RaidRows.h"
#include "server/Neighbours.h"
#include "tests/game/features/raids/Raid.h"
#include "tests/game/map/ServerCopy.h"

using Model = PlunderInProgressModel;
using enum PlunderInProgressUIState;

TEST(Raid, IsWorthMoreTheMoreDragonsComeBack)
{
    for (auto [living, stars] : {std::pair(5, 3), {4, 2}, {3, 2}, {2, 1}, {1, 1}, {0, 0}}) {
        EXPECT_EQ(RaidRules::GetStar(RaidRules::ScoreOfLiving(living)), stars) << living;
    }
    RaidRules::Side won{.trophies = 500, .others = 500, .hasWon = true, .stars = 1};
    RaidRules::Side wellWon = won, wonAgainstStronger = won, lost{.trophies = 500, .others = 500};
    wellWon.stars = 3;
    wonAgainstStronger.others = 900;
    EXPECT_GT(RaidRules::GetCupNumber(won), 0);
    EXPECT_GT(RaidRules::GetCupNumber(wellWon), RaidRules::GetCupNumber(won));
    EXPECT_GT(RaidRules::GetCupNumber(wonAgainstStronger), RaidRules::GetCupNumber(won));
    EXPECT_LT(RaidRules::GetCupNumber(lost), 0);
}

TEST(Raid, OnThePlayersIslandIsReportedOnce)
{
    TestGame game;
    GameProto::Plunder_data raids;
    int32_t changes[] = {-18, 9};
    for (uint32_t i = 0; i < 2; i++) {
        GameProto::Plunder_history& raid = *raids.mutable_history_list()->mutable_history_info()->Add();
        raid.set_enemy_id(70001 + i);
        raid.mutable_player_data()->set_name(i == 0 ? "赖床的小麦" : "半颗纽扣");
        raid.mutable_player_data()->set_icon((1 + i) << 16 | 100);
        raid.set_level(10 + i);
        raid.set_trophy_change(changes[i]);
        raid.set_win_flag(i == 1);
        raid.set_start_time(uint64_t(TimerMgr::GetSeconds() - 3600));
    }
    PlunderInitialPromptUIModel::LoadDataFromServer(raids);
    UIMgr::ShowUI("PlunderInitialPromptUI");
    game.driver->Tap(engine::Vec2(5, 5));  // the player was tapping on the island when the report opened
    game.Step(0.5);
    game.Picture("PlunderInitialPromptUI");
    EXPECT_EQ(game.Text("PlunderInitialPromptUI/trophySumText"), "-9");
    EXPECT_TRUE(UIMgr::IsOpen("PlunderInitialPromptUI"));
    game.driver->Press(engine::Key::Escape);  // closes the report, and does not ask whether to quit
    game.Step(1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::QuitGameUI));
    EXPECT_FALSE(PlunderInitialPromptUIModel::ShowPlunderInitialPromptUI());
    game.Show("PlunderUI");
    game.Tap("PlunderUI/battlePlaybackUIButton");
    game.Tap("PlunderUI/defenceRecordButton");
    game.Picture("PlunderUI_defences");
    EXPECT_EQ(game.Text("PlunderUI/platerNameText"), "半颗纽扣") << "the latest raid is not the first in the list";

    GameProto::Login_data later;  // after a break in the connection
    later.mutable_essential_data()->set_trophy(77);
    LoadGameDataMgr::LoadServerEveryUpdateGameData(later);
    EXPECT_FALSE(game.Visible("PlunderUI/platerNameText"));
    EXPECT_EQ(game.Text("PlunderUI/trophyNumberText"), "77");
}

TEST(Raid, IsALessonTheFirstTimeAndCostsNothing)
{
    Raid game;
    TutorialModel::InitTutorialData(R"({"VERSION":"1","Save":21})");
    TutorialModel::SkipChooseTutorial(TutorialSection::DailyChest);
    PlayerData::SetCurrentGold(0);
    RaidPrivileges::LoadDataFromServer({});  // no raid is free
    int32_t free = RaidPrivileges::PlunderFreeTimes();
    game.Start();
    EXPECT_EQ(Model::Enemy().id, PlunderUIModel::TUTORIAL_ID);
    EXPECT_EQ(RaidPrivileges::PlunderFreeTimes(), free);
}

TEST(Raid, ShowsTheScoreOfHarvestedOrbsThoughTheyAreNotTakenHome)
{
    Raid game;
    game.Start();
    constexpr int32_t orb = 70103;
    Model::CollectedAnItem(*TableDataMgr::GetSingleMapObjectData(orb), 1, *MapMgr::MonsterHaverstList().front());
    game.Step(0.2);
    EXPECT_TRUE(game.Visible("FirstLevelTip"));
    EXPECT_TRUE(Model::AllCollectData().Empty());
}

TEST(Raid, ATapOnTheirPicturesTakesDragonsOutOfTheLineUp)
{
    Raid game;
    game.Show("PlunderUI");
    game.Tap("PlunderUI/battleUIButton");
    game.Step(0.5);
    game.driver->Tap(game.driver->PlaceOf("PlunderUI/fiveLineUpButton_0/gradeImage"));
    EXPECT_FALSE(PlunderUIModel::GetCurrentLineupData()[0]);
    EXPECT_TRUE(PlunderUIModel::GetCurrentLineupData()[1]);
}

TEST(Raid, TheScreenStaysDarkWhenTheLineUpReplacesTheLobby)
{
    Raid game;
    game.Show("PlunderUI");
    game.driver->Tap("PlunderUI/battleUIButton");
    engine::Node* page = game.driver->Find("PlunderUI/plunderlineUpUI");
    const engine::Node* mask = page->Parent()->Children()[size_t(page->SiblingIndex() - 1)];
    EXPECT_TRUE(mask->IsActiveInTree());
    EXPECT_GT(mask->Get<engine::Image>()->GetColor().a, 0.8f);
}

TEST(Raid, BeginsWithoutWindowsThatHaveOpenedDuringTheSearch)
{
    Raid game;
    game.Show("PlunderUI");
    game.Tap("PlunderUI/plunderButton");
    game.Show("MailUI");
    ASSERT_TRUE(game.Until([] { return InRaid() && !MapMgr::IsMapInitialzeLoading(); }));
    game.Step(1);
    EXPECT_EQ(UIMgr::CurrentUI()->Name(), UIDef::PlunderInProgressUI);
}

TEST(Raid, StandsStillWhileThePlayerIsAway)
{
    auto panel = [](std::string_view name) {
        return [name](bool isAway) { isAway ? (void)UIMgr::ShowUI(name) : UIMgr::HideUI(name); };
    };
    const struct {
        const char* name;
        std::function<void(bool isAway)> leave;
        bool stopsDragons;  // otherwise only the time for looking around stands still
    } ways[] = {{"minimised", engine::Scene::Pause, true},
                {"asked whether to quit", panel(UIDef::QuitGameUI), true},
                {"in another window", [](bool isAway) { engine::Scene::Focus(!isAway); }, false},
                {"in the shop", panel(UIDef::ShopUI), false}};
    Raid game;
    game.Start();
    game.Step(1);
    for (const char* clock : {"PlunderInProgressUI/oTimePeriodText", "PlunderInProgressUI/otherTimePeriodText"}) {
        const bool looksAround = Model::PlunderProgressState() == ObservationPeriod;
        for (const auto& way : ways) {
            SCOPED_TRACE(way.name);
            auto secondsLeft = [&] { return std::stoi(game.Text(clock)); };
            const int time = secondsLeft();
            const float score = Model::ScoreFormula();
            const bool standsStill = looksAround || way.stopsDragons;
            way.leave(true);
            game.Step(standsStill ? 200 : 2);
            EXPECT_EQ(secondsLeft() >= time - 1, standsStill);
            if (standsStill) EXPECT_EQ(Model::ScoreFormula(), score);
            way.leave(false);
            game.Step(2);
            EXPECT_LT(secondsLeft(), time - 1) << "time does not go on";
            EXPECT_EQ(engine::TimeScale::Now(), 1);
        }
        if (!looksAround) continue;
        game.SendAll();
        game.Step(1);
    }
    EXPECT_GT(Model::ScoreFormula(), 0);
}

TEST(Raid, IsWonAlsoWhenThePlayerRetreatsWhileTheLastDefenderFalls)
{
    Raid game;
    game.Start();
    game.SendAll();
    Model::EnterBattlePeriod();
    ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
    for (const auto& member : PlunderMgr::Fight().SquadOf(FightingCamp::EnemyCamp))
        member.fighter->body.DeductionHP(1 << 30);
    ASSERT_TRUE(game.Until([] { return engine::TimeScale::Now() < 1; }));
    game.Tap("PlunderInProgressUI/retreatButton");
    EXPECT_EQ(Model::StarMount(), 3);
    EXPECT_EQ(engine::TimeScale::Now(), 1) << "the slow motion of the last death goes on";
}

TEST(Raid, ShowsTheDeathOfASidesLastDragonFromCloseByAndSlowly)
{
    for (FightingCamp camp : {FightingCamp::PlayerCamp, FightingCamp::EnemyCamp}) {
        Raid game;
        game.Start();
        game.SendAll();
        Model::EnterBattlePeriod();
        ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
        game.Step(0.5);
        const float size = CameraGestureMgr::Instance()->OrthographicSize();
        MapObject* last = nullptr;
        for (const auto& member : PlunderMgr::Fight().SquadOf(camp)) {
            last = member.fighter.Get();
            last->body.DeductionHP(1 << 30);
        }
        game.Step(0.2);
        EXPECT_EQ(engine::TimeScale::Now(), 1) << "the camera moves slowly";
        game.Step(0.6);
        game.Picture(camp == FightingCamp::PlayerCamp ? "RaidLastDragon" : "RaidLastDefender");
        EXPECT_LT(engine::TimeScale::Now(), 1);
        EXPECT_LT(CameraGestureMgr::Instance()->OrthographicSize(), size - 1);
        EXPECT_EQ(last->CurrentStatus(), StatusName::DeadAnimationStatus) << "it died before the player could see it";
        ASSERT_TRUE(game.Until([] { return !PlunderMgr::Fight().IsFighting(); }));
        game.Step(0.2);
        EXPECT_EQ(engine::TimeScale::Now(), 1);
        EXPECT_NEAR(CameraGestureMgr::Instance()->OrthographicSize(), size, 0.01f);
    }
}

TEST(Raid, GoesFromTheLobbyToTheHaulOnTheOwnIsland)
{
    Raid game;
    auto things = MapMgr::AllBaseCampMonsterDic().Size();
    std::string addedHere = DifferenceAtTheServer(game.server);
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    game.Show("UserInforUI");
    EXPECT_NE(game.Text("UserInforUI/totalPower"), "0") << "the player's card shows no power for the line-up";
    game.Picture("UserInforUI_team");
    game.Tap("UserInforUI/confirmButton");
    game.Start();
    EXPECT_EQ(GlobalVariable::GameState(), GameState::PlunderMode);
    EXPECT_EQ(Model::PlunderProgressState(), ObservationPeriod);
    game.Step(0.1);
    EXPECT_GT(std::stoi(game.Text("PlunderInProgressUI/winText")), 0) << "the trophies for a victory are not shown";
    game.Picture("RaidObservation");
    game.SendAll();
    EXPECT_EQ(Model::PlunderProgressState(), SafetyPeriod);
    ASSERT_TRUE(game.Until([] { return !Model::AllCollectData().Empty(); })) << "the dragons collected nothing";
    game.Picture("RaidCollecting");

    // The test fells the guards itself, so that the fight ends soon.
    ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
    game.Step(1);
    game.Picture("RaidFight");
    for (const auto& member : PlunderMgr::Fight().SquadOf(FightingCamp::EnemyCamp))
        member.fighter->body.DeductionHP(1 << 30);
    ASSERT_TRUE(game.Until([] { return Model::PlunderProgressState() == BattleOverPeriod; }));
    int32_t before = PlayerData::TrophyCount();
    game.Tap("PlunderInProgressUI/retreatButton");
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
    EXPECT_EQ(Model::StarMount(), 3);
    EXPECT_GT(PlayerData::TrophyCount(), before);
    game.Step(6);
    game.Picture("PlunderSettlementUI");
    game.driver->Press(engine::Key::Escape);
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderUI); }));
    EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
    EXPECT_EQ(MapMgr::AllBaseCampMonsterDic().Size(), things);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
    EXPECT_EQ(PlunderBattleCombatRecordModel::PlunderHistoryAttackList().size(), 1u);
    game.Step(1);
    EXPECT_EQ(DifferenceAtTheServer(game.server), addedHere);
}

TEST(Raid, BringsNoHaulHomeWhereFiftyLootBallsLie)
{
    Raid game;
    while (TrophyBallMgr::BaseCampTrophyBallList().size() < 49) ComUtil::AddPlayerData({{10201, 1}});
    for (int time = 0; time < 2; time++) {
        CutOffRaid::Begin({});
        CutOffRaid::AddToHaul(10201, 1);
        CutOffRaid::AddTroplyEnterMainSence();
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 50u);
    }
    PlunderUIModel::TakeRevenge(1);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::ConfirmUI)) << "the player is not warned";
}

TEST(Raid, GivesTheRewardOfTheDaysVictoriesOnce)
{
    Raid game;
    PlunderRewardData& stage = game.Row<PlunderRewardData>(1);
    stage.num = 0;  // victories that the reward needs; the player has none
    const std::string before = DifferenceAtTheServer(game.server);
    const int32_t gems = PlayerData::CurrentGem();
    const size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    for (int time = 0; time < 2; time++) {
        PlunderDailyRewardModel::Receive(1);
        game.Step(1);
        EXPECT_EQ(PlayerData::CurrentGem(), gems + stage.gem.at(0));
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
        EXPECT_EQ(DifferenceAtTheServer(game.server), before);
    }
}

TEST(Raid, IsFreeOnceOnEachDay)
{
    Raid game;
    for (int day = 0; day < 2; day++) {
        game.server.SetClock(game.server.Now() + 86400'000);
        NetAPI::RequestTimeStamp([] {});
        game.Step(0.1);
        game.Show("PlunderUI");
        ASSERT_EQ(RaidPrivileges::PlunderFreeTimes(), 1);
        RaidPrivileges::DelPlunderFreeTimes();
        UIMgr::HideUI(UIDef::PlunderUI);
        game.Show("PlunderUI");
        EXPECT_EQ(RaidPrivileges::PlunderFreeTimes(), 0);
        UIMgr::HideUI(UIDef::PlunderUI);
    }
}

TEST(Raid, CountsForTheSevenDaysWhenItIsWon)
{
    Raid game;
    const auto now = uint64_t(TimerMgr::GetSeconds());
    GameProto::Get_activity_task_config_response event;
    event.set_status(GameProto::GAME_COMMON_STATUS_SUCCESS);
    event.mutable_background()->set_end_time(now + 1000);
    GameProto::Activity_task_daily_config& day = *event.mutable_task()->add_list();
    day.set_start_time(now);
    GameProto::Activity_task_daily_item& task = *day.add_list();
    task.set_only_id(1);
    task.set_type(uint32_t(Qitianle_TaskType::PlunderWin));
    task.set_need_num(5);
    int32_t counted = 0;
    game.server.Heard = [&](const MsgData& said) {
        counted += said.cmd == NetAPIDef::eCTS_UPDATE_ACTIVITY_TASK_PROGRESS;
    };
    GameProto::Plunder_response result;
    result.set_state(GameProto::PLUNDER_WAR_STATE_SUCCESS);
    game.server.Reply(result);
    RaidVerdict::Ask({.stars = 2, .isDuel = true, .isCutOff = true});
    game.Step(0.1);
    game.server.Reply(event);
    QitianleModel::RequestQitianleTaskData();
    game.Step(0.2);
    EXPECT_EQ(counted, 1) << "a fight settled before the event was loaded";

    for (int32_t stars : {0, 2}) {
        game.server.Reply(result);
        Model::SettleDuel(stars);
        game.Step(0.2);
        EXPECT_EQ(counted, stars > 0 ? 2 : 1);
    }
}

TEST(Raid, DoesNotBeginWhenThePriceWasSpentDuringTheSearch)
{
    Raid game;
    RaidPrivileges::LoadDataFromServer({});  // no raid is free
    game.Row<ConstValue>(1404).value = 10;
    const auto duel = [] { PlunderArenaUIModel::PlunderBattleStart(int32_t(Neighbours::All()[0].id)); };
    const auto raid = [&] { game.driver->Tap(game.driver->PlaceOf("PlunderUI/plunderButton")); };
    for (const std::function<void()>& begin : {std::function<void()>(raid), std::function<void()>(duel)}) {
        PlayerData::SetCurrentGold(PlunderUIModel::PlunderCost());
        PlayerData::SetCurrentGem(PlunderArenaUIModel::ChallengeCost());
        game.Show("PlunderUI");
        begin();
        PlayerData::SetCurrentGold(0);
        PlayerData::SetCurrentGem(0);
        game.Step(5);
        EXPECT_TRUE(UIMgr::IsOpen(UIDef::ShopUI));
        EXPECT_TRUE(OnIsland());
        EXPECT_EQ(PlayerData::CurrentGem(), 0);
        UIMgr::HideUI(UIDef::ShopUI);
        UIMgr::HideUI(UIDef::PlunderUI);
        game.Step(1);
    }
}

TEST(Raid, KeepsItsOpponentWhenThePriceOfAnotherWasSpentDuringTheSearch)
{
    Raid game;
    game.Start();
    const int32_t enemy = Model::Enemy().id;
    game.driver->Tap("PlunderInProgressUI/nextPlayerButton");
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::LinkServerUI));
    PlayerData::SetCurrentGold(0);
    game.Step(5);
    EXPECT_EQ(Model::Enemy().id, enemy);
    EXPECT_EQ(PlayerData::CurrentGold(), 0);
}

TEST(Raid, PaysForNoIslandTooManyWhenTheNoticeOfTheSearchCloses)
{
    for (auto [tapped, paid] : {std::pair("nextPlayerButton", 1), {"startPlunderButton", 0}}) {
        Raid game;
        game.Start();
        const engine::Vec2 then = game.driver->PlaceOf(std::string("PlunderInProgressUI/") + tapped);
        game.driver->Tap("PlunderInProgressUI/nextPlayerButton");
        game.Step(1);
        LinkServerUI::Close();  // as when the goods of an earlier purchase arrive
        game.driver->Tap(then);
        game.Step(5);
        EXPECT_EQ(Model::NextCount(), paid) << tapped;
    }
}

TEST(Raid, ShowsADaysRewardUntilTheNextTouchWhichWorksAsUsual)
{
    Raid game;
    game.Show("PlunderUI");
    game.Tap("PlunderUI/plunderDailyRewardItemList_0/stageButton");
    ASSERT_TRUE(game.Visible("PlunderUI/plunderDailyRewardShowItem"));
    game.Picture("PlunderUI_preview");
    game.Tap("PlunderUI/battlePlaybackUIButton");
    EXPECT_FALSE(game.Visible("PlunderUI/plunderDailyRewardShowItem"));
    EXPECT_TRUE(game.Visible("PlunderUI/battleCombatRecordUI"));
}

TEST(Raid, FindsAnotherOpponentOnceThePlayerHasCancelledTheSearchForTheLast)
{
    Raid game;
    game.Start();
    const int32_t enemy = Model::Enemy().id;
    game.Tap("PlunderInProgressUI/returnButton");
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderUI) && !MapMgr::IsMapInitialzeLoading(); }));
    game.Step(2);
    game.server.Reply(GameProto::Plunder_response());  // the opponent can no longer be raided
    game.Tap("PlunderUI/plunderButton");
    game.Step(5);
    EXPECT_TRUE(game.Visible("PlunderUI/plunderStartMask")) << "the search ended by itself";
    game.Tap("PlunderUI/plunderCancelButton");
    game.Start();
    EXPECT_NE(Model::Enemy().id, enemy);
}

TEST(Raid, ThatWasCutOffIsReadFromOldDatabasesToo)
{
    TestGame game;
    LocalCache::Init(7);
    auto store = [](const char* haul, const char* exits) {
        LocalCache::Store().Run("REPLACE INTO plunder_army_data VALUES (1, '[0,0,0,0,0]', '[]', ?, ?)", haul, exits);
        CutOffRaid::Load();
    };
    store("[]", "");
    EXPECT_FALSE(CutOffRaid::Kept());
    store("[10201,10201]", "[]");
    ASSERT_TRUE(CutOffRaid::Kept());
    EXPECT_EQ(CutOffRaid::Kept()->haul.Get(10201), 2);
    EXPECT_EQ(CutOffRaid::Kept()->exit.enemyId, 0) << "a settled raid was taken for an open one";
    LocalCache::Store().Run(
        "INSERT INTO plunder_history_army_data VALUES (-1, 70003, 80, 0, -9, 5, '', 1, 'Nib', 0, 0, 0, 12, '[]')");
    store("[10201]", R"([{"starLevel":0,"startTime":5,"enemyId":70003,"myTrophy":70,"enemyTrophy":80,"nextMount":3}])");
    ASSERT_TRUE(CutOffRaid::Kept() && CutOffRaid::Kept()->entry);
    EXPECT_EQ(CutOffRaid::Kept()->entry->name, "Nib");
    EXPECT_EQ(Model::NextCount(), 3);
}

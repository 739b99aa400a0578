#include <network.pb.h>

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/net/NetMgr.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Conversations.h"
#include "tests/AskServer.h"
#include "tests/game/boot/Program.h"
#include "tests/game/map/ServerCopy.h"

namespace {

// Chapters in which the connection breaks at the worst moments.
struct ChapterBreaks : testing::Test, Program {
    ChapterBreaks()
    {
        UntilTheIslandStands();
        driver->Step(1);
        UIMgr::HideUI(UIDef::MainUI);
        UIMgr::ShowUI(UIDef::ChapterSelectUI);
        driver->Step(1);
    }
    void Enter()
    {
        ChapterModel::ChapterSceneInChapterScene(1);
        driver->Step(2);
        ASSERT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun);
    }
    void Win()
    {
        ChapterModel::SetChapterStatus(ChapterState::ChapterSuccess);
        for (int second = 0; second < 60 && !driver->Visible("ChapterBillingPageUI/continueButton"); second++) {
            driver->Step(1);
        }
    }
    // Breaks the connection and waits for a new one. With isReloaded the server may lack a change, so the client
    // loads the game anew.
    void Break(bool isReloaded)
    {
        if (isReloaded) NetMgr::ReloadNow();
        listener->HangUp();
        driver->Step(6);
        EXPECT_EQ(NetMgr::GetClientState(), engine::SocketState::Connected);
    }
    void GoHome()
    {
        if (UIMgr::IsOpen(UIDef::MainUI)) return;
        UIMgr::HideAllUI();
        UIMgr::ShowUI(UIDef::MainUI);
        driver->Step(2);
    }
    GameProto::Login_data AtTheServer() { return GameAtTheServer(*server); }
};

TEST_F(ChapterBreaks, ALostAnswerStartsNoRun)
{
    losesAnswers = true;
    ChapterModel::ChapterSceneInChapterScene(1);
    driver->Step(0.1);
    losesAnswers = false;
    Break(false);
    EXPECT_NE(ChapterModel::ChapterStatus(), ChapterState::ChapterRun);
    EXPECT_EQ(uint32_t(PlayerData::CurrentAP()), AtTheServer().game_data().ap_data().ap());
    UIMgr::HideAllUI();
    UIMgr::ShowUI(UIDef::ChapterSelectUI);
    driver->Step(1);
    Enter();
}

TEST_F(ChapterBreaks, ACrashNeitherEndsARunNorGivesItsGoldTwice)
{
    constexpr int32_t pile = 10203;
    Enter();
    ASSERT_TRUE(MapMgr::AddMapObjectOnGrid(MapMgr::GetEnptyPlotList().front(), pile));
    driver->Step(20);
    int32_t stamina = PlayerData::CurrentAP();
    for (int crash = 0; crash < 2; crash++) {
        SCOPED_TRACE(crash);
        MapObject* heap = MapMgr::GetMapObjectEntityByID(pile);
        EXPECT_EQ(heap == nullptr, crash == 1) << "the pile is missing at first, or back after it was tapped";
        if (heap) heap->tap.ClickOutPut();
        driver->Step(0.05);
        uint32_t gold = AtTheServer().essential_data().coin();
        Kill();
        EXPECT_EQ(AtTheServer().essential_data().coin(), gold);
        EXPECT_EQ(PlayerData::CurrentAP(), stamina);
        EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun);
        EXPECT_GE(ChapterModel::TimerCount(), 15);
    }
}

TEST_F(ChapterBreaks, ACrashTakesBackAMinuteOfARunAtMost)
{
    Enter();
    driver->Step(70);
    Kill();
    EXPECT_GE(ChapterModel::TimerCount(), 50);
}

TEST_F(ChapterBreaks, AChallengeIsContinuedAfterTheProgramEndedInItsCountdown)
{
    constexpr int32_t challenge = 6;
    ChapterModel::ChapterSceneInChapterScene(challenge);
    driver->Step(2);
    UIMgr::HideUI(UIDef::AncientGodGuideUI);
    driver->Tap("ChapterSceneUI/checkTaskInterface/closeButton");
    while (ChapterModel::ChapterStatus() != ChapterState::ChallengeCountDown) driver->Step(0.1);
    for (int crash = 0; crash < 2; crash++) {
        loop->Handle({engine::InputEvent::Kind::Close});
        Start();
        UntilTheIslandStands();
        driver->Step(2);
        ASSERT_EQ(GlobalVariable::GameState(), GameState::LevelModel) << crash;
        EXPECT_EQ(MapMgr::CurrentChapterIndex(), challenge);
    }
}

TEST_F(ChapterBreaks, ARunContinuesAfterTheConnectionEndedWhileItsMapLoaded)
{
    Enter();
    UIMgr::HideUI(UIDef::ChapterSceneUI);
    UIMgr::ShowUI(UIDef::ChapterSceneUI);
    ASSERT_TRUE(MapMgr::IsMapInitialzeLoading());
    isOffline = true;
    listener->HangUp();
    driver->Step(0.5);
    isOffline = false;
    driver->Step(6);
    ASSERT_TRUE(driver->Visible("ReConnectUI"));
    driver->Tap("ReConnectUI/closeBtn");
    driver->Step(10);
    EXPECT_FALSE(driver->Visible("ReConnectUI"));
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun);
}

TEST_F(ChapterBreaks, ARunContinuesAfterANewConnection)
{
    for (bool isReloaded : {false, true}) {
        SCOPED_TRACE(isReloaded);
        if (!isReloaded) Enter();
        driver->Step(5);
        int32_t seconds = ChapterModel::TimerCount(), stamina = PlayerData::CurrentAP();
        Break(isReloaded);
        EXPECT_EQ(GlobalVariable::GameState(), GameState::LevelModel);
        EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun);
        EXPECT_NEAR(ChapterModel::TimerCount(), seconds, 7);
        EXPECT_EQ(PlayerData::CurrentAP(), stamina);
    }
}

TEST_F(ChapterBreaks, AWonRunCountsOnceAfterANewConnection)
{
    for (bool isReloaded : {false, true}) {
        SCOPED_TRACE(isReloaded);
        if (isReloaded) ChapterModel::ChapterSceneBackChapterSelect();
        Enter();
        Win();
        driver->Tap("ChapterBillingPageUI/generalInterface/continueButton");
        driver->Step(2);
        driver->Tap("ChapterBillingPageUI/rewardList_0/cardButton");
        Break(isReloaded);
        int32_t passed = isReloaded ? 2 : 1;
        EXPECT_EQ(ChapterModel::ChapterDBDataDict().At(1)->pass_count, passed);
        EXPECT_EQ(AtTheServer().game_data().chapter_data(0).info().finish_count(), uint32_t(passed));
        GoHome();
        EXPECT_EQ(DifferenceAtTheServer(*server), "");
        int32_t chests = 0, there = 0;
        for (const auto& [pos, chest] : ChapterChestModel::ChapterChestDic()) chests += chest.Data() != nullptr;
        GameProto::Login_data saved = AtTheServer();
        for (const auto& box : saved.game_data().treasure_data().level_box().box_list()) there += !box.is_empty();
        EXPECT_EQ(chests, there);
        UIMgr::HideUI(UIDef::MainUI);
        UIMgr::ShowUI(UIDef::ChapterSelectUI);
        driver->Step(1);
    }
}

TEST_F(ChapterBreaks, RewardsArriveWhenTheGameEndsOnTheRewardPage)
{
    for (int32_t ends : {0, 1}) {
        SCOPED_TRACE(ends ? "killed" : "closed");
        Enter();
        Win();
        driver->Tap("ChapterBillingPageUI/generalInterface/continueButton");
        driver->Step(2);
        driver->Tap("ChapterBillingPageUI/rewardList_0/cardButton");
        driver->Step(1);
        size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
        if (!ends) loop->Handle({engine::InputEvent::Kind::Close});
        Kill();
        EXPECT_EQ(ChapterChestModel::ChapterChestDic().At(ends).state, ChapterChestState::Lock);
        ASSERT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
        const auto& won = TrophyBallMgr::BaseCampTrophyBallList().back().object_list;
        EXPECT_EQ(won.size(), size_t(ChapterModel::FREE_CARDS)) << "the player did not get exactly his free cards";
        EXPECT_EQ(DifferenceAtTheServer(*server), "");
        UIMgr::HideUI(UIDef::MainUI);
        UIMgr::ShowUI(UIDef::ChapterSelectUI);
        driver->Step(1);
    }
}

TEST_F(ChapterBreaks, RewardsArriveWhenTheGameEndsOnTheResultPage)
{
    Enter();
    Win();
    int32_t score = ChapterModel::ChapterScore();
    Kill();
    EXPECT_EQ(ChapterModel::ChapterDBDataDict().At(1)->maximum_pass_count, score);
    EXPECT_EQ(ChapterChestModel::ChapterChestDic().At(0).state, ChapterChestState::Lock);
    EXPECT_EQ(DifferenceAtTheServer(*server), "");
}

TEST_F(ChapterBreaks, AWonStageCountsBeforeItsPrizeIsShown)
{
    constexpr int32_t challenge = 6;
    enum { Closed = 1, Killed, Broken };
    for (int32_t how : {Closed, Killed, Broken}) {
        SCOPED_TRACE(how);
        ChapterModel::ChapterSceneInChapterScene(challenge);
        driver->Step(2);
        ChapterModel::SetChapterStatus(ChapterState::ChapterSuccess);
        driver->Step(0.5);
        if (how == Closed) loop->Handle({engine::InputEvent::Kind::Close});
        how == Broken ? Break(true) : Kill();
        GoHome();
        EXPECT_EQ(ChapterModel::ChapterDBDataDict().At(challenge)->str_count, how);
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), size_t(how));
        EXPECT_EQ(DifferenceAtTheServer(*server), "");
    }
}

// The player is at the page of results when the account is used on another device.
TEST_F(ChapterBreaks, AWonStageCountsOnceAfterALoginOnAnotherDevice)
{
    constexpr int32_t challenge = 6;
    for (int32_t starsElsewhere : {0, 3}) {
        SCOPED_TRACE(starsElsewhere);
        ChapterModel::ChapterSceneInChapterScene(challenge);
        driver->Step(2);
        ChapterModel::SetChapterStatus(ChapterState::ChapterSuccess);
        driver->Step(0.5);
        if (starsElsewhere) {
            GameProto::Finish_level_event won;
            won.set_level(challenge);
            won.mutable_chapter_info()->set_star_count(uint32_t(starsElsewhere));
            AskServer<GameProto::Game_common_response>(*server, NetAPIDef::eCTS_GAMESER_FINISH_LEVEL, won);
        }
        listener->SendToAll(conversations::Frame({NetAPIDef::sSTC_GAMESER_LINK_ERROR, 0, {}}));
        driver->Step(2);
        driver->Tap("NetErrorUI/background/confirmButton");
        driver->Step(10);
        GoHome();
        EXPECT_EQ(ChapterModel::ChapterDBDataDict().At(challenge)->str_count, starsElsewhere ? 3 : 1);
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
        EXPECT_EQ(DifferenceAtTheServer(*server), "");
    }
}

// The last merge may end when the notice is already shown that the account is used on another device.
TEST_F(ChapterBreaks, AWinThatCouldNotBeReportedCountsAfterTheNextLogin)
{
    Enter();
    driver->Step(20);
    Win();
    Kill();
    ASSERT_EQ(AtTheServer().game_data().chapter_data(0).info().finish_count(), 1u);
    UIMgr::HideUI(UIDef::MainUI);
    UIMgr::ShowUI(UIDef::ChapterSelectUI);
    driver->Step(1);
    Enter();
    ASSERT_TRUE(TaskModel::CompleteTaskWithDiamond(*TaskModel::CurrentTaskList().front()));
    driver->Step(1);
    listener->SendToAll(conversations::Frame({NetAPIDef::sSTC_GAMESER_LINK_ERROR, 0, {}}));
    driver->Step(2);
    Win();
    driver->Tap("NetErrorUI/background/confirmButton");
    driver->Step(10);
    GoHome();
    EXPECT_EQ(AtTheServer().game_data().chapter_data(0).info().finish_count(), 2u);
    EXPECT_EQ(AtTheServer().game_data().chapter_data(0).info().star_count(), 1u);
    EXPECT_EQ(AtTheServer().game_data().chapter_data(0).info().stage_count(), 2u)
        << "one of the two wins does not count for the stage's chest";
    EXPECT_LT(AtTheServer().game_data().chapter_data(0).info().fastest_time(), 20u) << "the second run was quicker";
    EXPECT_EQ(DifferenceAtTheServer(*server), "");
}

// The last merge may end after the connection has broken.
TEST_F(ChapterBreaks, AGoalReachedWithoutAConnectionIsWonAfterwards)
{
    Enter();
    isOffline = true;
    listener->HangUp();
    driver->Step(0.5);
    const LevelData& chapter = *ChapterModel::CurrentLevelData();
    const MapObjectData& goal = *TableDataMgr::GetSingleMapObjectData(chapter.finishCondition);
    // Remove all flowers, so that there is room for the objects that the goal asks for.
    constexpr int32_t flower = 20101;
    while (MapObject* one = MapMgr::GetMapObjectEntityByID(flower)) MapMgr::RemoveMapObjectEntity(*one);
    for (int32_t i = 0; i < chapter.needCount; i++) {
        auto place = MapMgr::GetPlacableGrids(MapMgr::GetEnptyPlotList().front(), goal);
        ASSERT_FALSE(place.empty());
        MapMgr::AddMapObjectOnGrid(place[0]->point, goal.id);
    }
    driver->Step(0.5);
    isOffline = false;
    driver->Tap("InformUI/closeBtn");
    for (int second = 0; second < 30 && !driver->Visible("ChapterBillingPageUI/continueButton"); second++) {
        driver->Step(1);
    }
    EXPECT_TRUE(driver->Visible("ChapterBillingPageUI/continueButton")) << "no page of results";
    GoHome();
    EXPECT_EQ(DifferenceAtTheServer(*server), "");
}

TEST_F(ChapterBreaks, ARefusedWinIsReportedAgainBeforeItsRewards)
{
    constexpr int32_t challenge = 6;  // its prize needs no choice
    ChapterModel::ChapterSceneInChapterScene(challenge);
    driver->Step(2);
    // For each report of a win: the number of runs won, and whether a loot ball comes with it.
    std::vector<std::pair<uint32_t, bool>> told;
    server->Heard = [&](const MsgData& request) {
        if (request.cmd != NetAPIDef::eCTS_GAMESER_FINISH_LEVEL) return;
        GameProto::Finish_level_event event;
        event.ParseFromString(*request.data);
        told.emplace_back(event.chapter_info().finish_count(), event.floating_list_size() > 0);
    };
    GameProto::Game_common_response refusal;
    refusal.set_status(GameProto::GAME_COMMON_STATUS_FAILED);
    server->Reply(refusal);
    ChapterModel::SetChapterStatus(ChapterState::ChapterSuccess);
    driver->Step(2);
    driver->Tap("NetErrorUI/background/confirmButton");
    driver->Step(10);
    GoHome();
    EXPECT_EQ(told, (std::vector<std::pair<uint32_t, bool>>{{1, false}, {1, false}, {1, true}}));
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_EQ(DifferenceAtTheServer(*server), "");
}

}  // namespace

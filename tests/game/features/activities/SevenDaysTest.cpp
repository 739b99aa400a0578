#include <network.pb.h>

#include <set>

#include "engine/assets/Settings.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/mail/MailModel.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/net/NetAPI.h"
#include "game/net/NetMgr.h"
#include "game/presentation/TipFly.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Calendar.h"
#include "tests/game/map/SmallMap.h"

using namespace GameProto;
using Model = QitianleModel;
using Type = Qitianle_TaskType;

namespace {

constexpr int64_t day = 86400, firstDay = 1798761600 + 14 * day;  // the 15th of January, at midnight

// A small island on the first day of the seven days' event, by the server's real calendar.
struct SevenDays : testing::Test {
    SmallMap game{{"...", "...", "..."}};
    int64_t now = firstDay + 3600;

    SevenDays()
    {
        GlobalVariable::SetGameState(GameState::MainSceneMode);
        game.server.Now = [this] { return now * 1000; };
        Load();
        while (PlayerData::Level() < 6) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    }
    void Load()
    {
        NetAPI::RequestTimeStamp([] {});
        game.Step(0.1);
        Model::RequestQitianleTaskData();
        game.Step(0.1);
    }
    // An event of the test's own, which begins now: so many days, each with so many rewards for points.
    Get_activity_task_config_response Plan(int days, int stages)
    {
        Get_activity_task_config_response plan;
        plan.set_status(GAME_COMMON_STATUS_SUCCESS);
        plan.mutable_background()->set_end_time(uint64_t(now + 40 * day));
        plan.mutable_task()->mutable_reward()->set_need_activie_point(100);
        for (int i = 0; i < days; i++) {
            Activity_task_daily_config& one = *plan.mutable_task()->add_list();
            one.set_start_time(uint64_t(now + i * day));
            for (int stage = 1; stage <= stages; stage++) {
                one.add_stage_reward()->set_need_activie_point(uint32_t(stage * 10));
            }
        }
        return plan;
    }
    void Load(const Get_activity_task_config_response& plan)
    {
        game.server.Reply(plan);
        Load();
    }
    static int32_t Count(size_t day, size_t task) { return Model::DailyItemList().at(day).tasks.at(task)->curCount; }
};

TEST_F(SevenDays, TasksBringPointsAndPointsPresents)
{
    ASSERT_TRUE(Model::IsOpen());
    EXPECT_FALSE(Model::CanShowTipAnmation());
    for (int i = 0; i < 10; i++) Deeds::Tell({Deed::Merged, 20101});
    for (int i = 0; i < 5; i++) Deeds::Tell({Deed::Harvested, 20101});
    game.Step(0.2);
    EXPECT_TRUE(Model::CanShowTipAnmation());

    game.Show(UIDef::QitianleUI);
    game.Picture("QitianleUI_day");
    for (int points : {15, 30}) {
        game.Tap("QitianleUI/taskContent/row_0/revieveButton");
        game.Step(2);
        EXPECT_EQ(Model::CurScore(), points);
    }
    game.Picture("QitianleUI_points");
    game.Tap("QitianleUI/dailyTaskRewardItemList_0/stageButton");
    game.Step(1);
    game.Tap("confirmButton");
    EXPECT_TRUE(Model::DailyItemList()[0].stageRewards[0].isRecieve);
    game.Tap("QitianleUI/dailyTaskRewardItemList_1/stageButton");
    game.Step(0.5);
    game.Picture("QitianleUI_preview");
    UIMgr::HideUI(UIDef::QitianleUI);
    EXPECT_FALSE(Model::CanShowTipAnmation());

    Load();  // loads what the server has stored
    EXPECT_EQ(Model::CurScore(), 30);
    EXPECT_EQ(Model::DailyItemList()[0].activePoint, 30);
    EXPECT_TRUE(Model::DailyItemList()[0].stageRewards[0].isRecieve);
    EXPECT_FALSE(Model::DailyItemList()[0].HasReward());
}

TEST_F(SevenDays, PointsAndPresentsAreTakenWhileOthersAreStillDue)
{
    for (int i = 0; i < 10; i++) Deeds::Tell({Deed::Merged, 20101});
    for (int i = 0; i < 5; i++) Deeds::Tell({Deed::Harvested, 20101});
    for (int i = 0; i < 2; i++) Deeds::Tell({Deed::Created, 20103});
    game.Step(0.2);
    const auto& today = Model::DailyItemList()[0];
    for (int tap = 0; tap < 2; tap++) {
        for (size_t task : {1, 2, 3}) Model::RequestFinishTask(*today.tasks[task], [](bool) {});
    }
    game.Step(0.2);
    EXPECT_EQ(Model::CurScore(), 50);
    for (int32_t stage : {1, 2}) Model::RecieveStageReward(stage);
    game.Step(0.2);
    EXPECT_TRUE(today.stageRewards[0].isRecieve && today.stageRewards[1].isRecieve);
}

TEST_F(SevenDays, OneTapTooManyOnAClaimDoesNotLeadToTheNextTask)
{
    now += 2 * day;
    Load();
    for (int i = 0; i < 20; i++) Deeds::Tell({Deed::Merged, 20101});
    game.Step(2);
    game.Show(UIDef::QitianleUI);
    for (double pause : {0.5, 1.}) {
        game.driver->Tap("QitianleUI/taskContent/row_0/revieveButton");
        game.Step(pause);
        EXPECT_EQ(Model::CurScore(), 15);
        EXPECT_TRUE(UIMgr::IsOpen(UIDef::QitianleUI));
    }
    game.driver->Tap("QitianleUI/taskContent/row_0/revieveButton");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::QitianleUI)) << "the button no longer leads to the task";
}

TEST_F(SevenDays, PointsThatComeAfterTheWindowWasClosedDoNotFlyOverTheIsland)
{
    for (int i = 0; i < 5; i++) Deeds::Tell({Deed::Harvested, 20101});
    game.Step(0.2);
    game.Show(UIDef::QitianleUI);
    game.driver->Tap("QitianleUI/row_0/revieveButton");
    UIMgr::HideUI(UIDef::QitianleUI);
    game.Step(0.1);
    EXPECT_EQ(Model::CurScore(), 15);
    EXPECT_TRUE(engine::Scene::Root()->GetAllWithin<TipFly>(engine::Node::Hidden::Skip).empty());
}

TEST_F(SevenDays, PointsAreTakenThoughTheEventHasJustEndedAtTheServer)
{
    for (int i = 0; i < 5; i++) Deeds::Tell({Deed::Harvested, 20101});
    game.Step(0.2);
    now = firstDay + 7 * day + 5;
    for (const auto& task : Model::DailyItemList()[0].tasks) Model::RequestFinishTask(*task, [](bool) {});
    game.Step(0.2);
    EXPECT_GT(Model::CurScore(), 0);
}

TEST_F(SevenDays, BeginForAPlayerWhoIsOnHisIslandAtMidnight)
{
    now = firstDay + 31 * day - 1;  // a second before those of February
    Load();
    CheckActivityModel::Requset_CheckActivityData();
    ASSERT_FALSE(Model::IsOpen());
    now++;
    game.Step(27);
    EXPECT_TRUE(Model::IsOpen());
}

TEST_F(SevenDays, BringEnoughPointsForTheGreatPrizeByOtherTasksEachMonth)
{
    std::set<std::string> tasks;
    for (int64_t begin : {firstDay, firstDay + 31 * day}) {
        now = begin + 6 * day;
        Load();
        int32_t points = 0;
        for (const auto& today : Model::DailyItemList()) {
            for (const auto& task : today.tasks) {
                SCOPED_TRACE(task->GetDesText());
                points += task->activeReward;
                EXPECT_EQ(task->contxt, 32310000 + int32_t(task->type)) << "the text describes another task";
                EXPECT_TRUE(!task->targetId || TableDataMgr::GetSingleMapObjectData(task->targetId));
                const int64_t thatDay = begin + (today.id - 1) * day;
                EXPECT_TRUE(task->type != Type::LockyDraw || !Calendar::At("roulette", thatDay).empty());
            }
            tasks.insert(today.tasks.at(3)->GetDesText());
        }
        EXPECT_GE(points, Model::FinalRewardNeedPoint());
    }
    EXPECT_GT(tasks.size(), 7u) << "both months have the same tasks";
}

TEST_F(SevenDays, SendPresentsByLetterIfThePlayerHasNotTakenThem)
{
    now += 6 * day;
    Load();
    for (const auto& today : Model::DailyItemList()) {
        for (const auto& task : today.tasks) {
            while (!task->IsFinish()) {
                Model::UpdateTaskProGress(task->type, task->targetId);
                game.Step(0.2);
            }
            if (today.id > 4) continue;  // the player does not claim the points of the last days
            Model::RequestFinishTask(*task, [](bool) {});
            game.Step(0.1);
        }
    }
    ASSERT_LT(Model::CurScore(), Model::FinalRewardNeedPoint());
    for (size_t letters : {1u, 2u, 2u}) {  // the first one is the welcome
        MailModel::RequestMailList();
        game.Step(0.1);
        EXPECT_EQ(MailModel::MailDataList().size(), letters);
        now += day;
    }
    MailModel::SortAllMail();
    const auto& presents = MailModel::MailDataList()[0].rewardList;
    for (int32_t id : {10203, 50601}) {  // the first day's first present, and the great prize
        EXPECT_EQ(std::ranges::count(presents, id, &CommonRewardData::rewardID), 1);
    }
}

TEST_F(SevenDays, EachTaskStandsInTheListOnceThoughOneIsDoneMeanwhile)
{
    game.Show(UIDef::QitianleUI);
    for (int i = 0; i < 5; i++) Deeds::Tell({Deed::Harvested, 20101});
    game.Step(0.2);
    const engine::Vec2 finger = game.driver->PlaceOf("QitianleUI/taskContent/row_2/sliderDesText");
    for (float way : {150, -150}) {
        game.driver->Drag(finger, finger + engine::Vec2(0, way));
        game.Step(1.5);
    }
    std::set<std::string> seen;
    for (char row : {'0', '1', '2', '3'}) {
        seen.insert(game.Text(std::string("QitianleUI/taskContent/row_") + row + "/sliderDesText"));
    }
    EXPECT_EQ(seen.size(), 4u);
}

TEST_F(SevenDays, EveryDayThatHasBegunCounts)
{
    now += 2 * day;
    Load();
    ASSERT_EQ(Model::CurDay(), 3);
    Deeds::Tell({Deed::Merged, 20101});
    Deeds::Tell({Deed::Created, 20103});
    Deeds::Tell({Deed::Created, 20102});
    GlobalVariable::SetGameState(GameState::PlunderMode);
    Deeds::Tell({Deed::Merged, 20101});
    Deeds::Tell({Deed::Created, 20103});
    game.Step(0.2);
    EXPECT_EQ(Count(0, 1), 2) << "not both merges were counted";
    EXPECT_EQ(Count(1, 0), 2);
    EXPECT_EQ(Count(2, 1), 2);
    EXPECT_EQ(Count(3, 0), 0) << "a task of the next day was counted already";
    EXPECT_EQ(Count(0, 3), 1) << "a thing that was made in a raid was counted";
}

TEST_F(SevenDays, TenMinutesCountWheneverTheyWerePlayed)
{
    engine::Settings::Set("QitianleOnlineTime", 599.f);
    auto play = [this](int frames) {
        for (int frame = 0; frame < frames; frame++) {
            Model::Update();
            game.Step(1. / 30);
        }
    };
    play(15);
    EXPECT_EQ(Count(0, 0), 0);
    play(20);
    EXPECT_EQ(Count(0, 0), 1);
    EXPECT_LT(engine::Settings::GetFloat("QitianleOnlineTime"), 1);

    now += 4 * day;
    Load();  // until then no more time is counted
    engine::Settings::Set("QitianleOnlineTime", 599.9f);
    play(10);
    EXPECT_EQ(Count(4, 0), 1);
    for (const auto& one : Model::DailyItemList()) {
        for (const auto& task : one.tasks) {
            EXPECT_TRUE(task->type != Type::Online10Min || task->needCount == 1)
                << "after ten minutes, task " << task->taskId << " waits until the player visits another map";
        }
    }
}

TEST_F(SevenDays, TenMinutesCountOnceAlsoWhenTheProgramDiesAfterwards)
{
    engine::Settings::Set("QitianleOnlineTime", 600.f);
    engine::Settings::Save();
    Model::Update();
    game.Restart();
    EXPECT_LT(engine::Settings::GetFloat("QitianleOnlineTime"), 1);
}

TEST_F(SevenDays, TenMinutesWaitForAConnection)
{
    engine::Settings::Set("QitianleOnlineTime", 600.f);
    NetMgr::CloseConnect("gone");
    Model::Update();
    EXPECT_GE(engine::Settings::GetFloat("QitianleOnlineTime"), 600);
}

TEST_F(SevenDays, FollowTheClockForAnyNumberOfDays)
{
    for (auto [days, stages] : {std::pair(7, 3), {2, 1}, {1, 0}}) {
        SCOPED_TRACE(days);
        auto plan = Plan(days, stages);
        Load(plan);
        EXPECT_TRUE(Model::IsOpen()) << "the event is not open, though it ends in 40 days";
        EXPECT_EQ(Model::CurDay(), 1);
        game.Show(UIDef::QitianleUI);
        now += day;
        NetAPI::RequestTimeStamp([] {});
        game.Step(0.2);
        EXPECT_EQ(Model::CurDay(), std::min(days, 2));
        UIMgr::HideUI(UIDef::QitianleUI);
    }
    auto plan = Plan(3, 3);
    now -= 10;  // before the first day
    Load(plan);
    EXPECT_EQ(Model::CurDay(), 0);
    game.Show(UIDef::QitianleUI);
    EXPECT_TRUE(game.Visible("QitianleUI/row_0/lockMarker"));
    now += 40 * day + 10;
    NetAPI::RequestTimeStamp([] {});
    game.Step(0.5);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::QitianleUI));
    EXPECT_FALSE(Model::IsShow());
    Load(Plan(0, 0));
    EXPECT_FALSE(Model::IsOpen()) << "an event without days is open";
}

// The server does not know the event that this test makes up, so it refuses all claims.
TEST_F(SevenDays, AClaimThatFailsCanBeMadeAgain)
{
    auto plan = Plan(1, 3);
    plan.mutable_task()->set_total_active_point(100);
    Activity_task_daily_config& first = *plan.mutable_task()->mutable_list(0);
    first.set_daily_total_active_point(5);
    first.add_list()->set_only_id(1);
    Load(plan);
    game.Show(UIDef::QitianleUI);
    const auto* mask = engine::Scene::Root()->FindBelow("fullSceneMask");
    for (bool isLost : {false, true}) {
        SCOPED_TRACE(isLost);
        game.driver->Tap("QitianleUI/row_0/revieveButton");
        game.driver->Tap("QitianleUI/recieveRewardButton");
        if (isLost) NetMgr::CloseConnect("gone");
        game.Step(0.2);
        EXPECT_FALSE(mask && mask->IsActive());
        EXPECT_FALSE(Model::FinalRewardRecieve());
        EXPECT_EQ(Model::CurScore(), 100);
    }
}

TEST(SevenDaysStatue, OpensTheWindowOnceThePlayerMayTakePart)
{
    TestGame game;
    game.server.Now = [] { return (firstDay + 3600) * 1000; };
    NetAPI::RequestTimeStamp([] {});
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.1);
    auto reach = [](int32_t level) {
        while (PlayerData::Level() < level) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    };
    game.Show("MainUI");
    while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
    Model::RequestQitianleTaskData();
    game.Step(1);
    auto* statue = engine::Scene::Root()->FindBelow("QitianleEntrance");
    EXPECT_FALSE(statue->FindBelow("content")->IsActive());
    reach(3);
    game.Step(0.1);
    EXPECT_TRUE(statue->FindBelow("content")->IsActive());
    for (GameState place : {GameState::LevelModel, GameState::MainSceneMode}) {
        GlobalVariable::SetGameState(place);
        game.Step(0.1);
        EXPECT_EQ(statue->FindBelow("content")->IsActive(), OnIsland()) << "the statue does not stay on the island";
    }
    EXPECT_FALSE(Model::IsOpen());
    reach(4);
    const Vec3 atHome = CameraGestureMgr::Instance()->CameraPosition();
    game.Show("MailUI");
    Model::RequestQitianleTaskData();
    game.Step(6);
    EXPECT_EQ(CameraGestureMgr::Instance()->CameraPosition(), atHome)
        << "the camera went to the statue behind an open panel";
    UIMgr::HideUI(UIDef::MailUI);
    game.Step(1.5);
    EXPECT_TRUE(statue->FindBelow("qitianleHand")->IsActiveInTree());
    game.Picture("QitianleEntrance");
    game.Tap("QitianleEntrance");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::QitianleUI));
    EXPECT_FALSE(statue->FindBelow("qitianleHand")->IsActive());
}

}  // namespace

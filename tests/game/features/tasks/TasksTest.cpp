#include <game_data.pb.h>

#include "engine/core/Text.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Area.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/tasks/TaskGameData.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/TaskRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

namespace {

constexpr int32_t flower = 20101, tree = 20201, tent = 30101, prize = 10101;

// The first island as a new player finds it.
struct FirstIsland : TestGame {
    FirstIsland() { Enter(); }

    void Enter()
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
    }
    void Drop(Point from, Point to)
    {
        MapGrid* cell = MapMgr::GetMapGridData(to);
        MapObject& thing = *MapMgr::GetMapGridData(from)->entity;
        ObjectDrop::DragStartChangePosition(thing, cell);
        ObjectDrop::DragEnd(thing, cell, cell, true);
        Step(2);
    }
};

std::vector<int32_t> Ids()
{
    std::vector<int32_t> ids;
    for (const auto& task : TaskModel::CurrentTaskList()) ids.push_back(task->TableData().id);
    return ids;
}

TEST(Tasks, CanBeReadInFull)
{
    TestGame game;
    for (const char* language : {"Chinese", "English"}) {
        game.language = language;
        game.Restart();
        auto* tip = game.Show("TaskComponent")->FindBelow("taskDes")->Get<engine::Label>();
        auto* help = game.Show("TaskUI")->FindBelow("taskHelp")->Get<engine::Label>();
        for (const TaskData* row : TableDataMgr::Get<TaskData>().All()) {
            std::string words = TaskGameData(*row).TaskDes();
            tip->SetText(words);
            EXPECT_EQ(tip->Letters().back().source + 1, engine::text::Length(words)) << "cut short: " << words;
            help->SetText(row->helpText);
            EXPECT_LE(help->PreferredSize().y, help->node->area->Size().y) << help->Text();
        }
    }
}

TEST(Tasks, TheFirstMergeIsRewardedAndTheServerKeepsTheChain)
{
    FirstIsland game;
    EXPECT_EQ(Ids(), (std::vector{101, 201, 301}));
    int32_t before = MapMgr::GetMapObjectEntityCountByID(prize);
    game.Drop({8, 2}, {7, 2});  // merges the three eggs
    auto eggs = TaskModel::CurrentTaskList()[0];
    EXPECT_TRUE(eggs->IsCompleted());
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(prize), before + 1);
    EXPECT_EQ(PlayerData::TaskStar(), 1);
    EXPECT_EQ(DifferenceAtTheServer(game.server), "");

    auto next = TaskModel::RefreshTheTask(*eggs);
    ASSERT_TRUE(next);
    TaskModel::RecordOperateWithTaskTag(TaskType::Merge, flower, 1);
    game.Step(0.1);
    game.Restart();
    game.Enter();
    EXPECT_EQ(Ids(), (std::vector{102, 201, 301})) << "the tasks have changed places";
    EXPECT_EQ(TaskModel::CurrentTaskList()[0]->CurrentCount(), 1);
    EXPECT_EQ(PlayerData::TaskStar(), 1);
}

TEST(Tasks, TheButtonLeadsToTheWindowAndTheNextTaskComesThere)
{
    FirstIsland game;
    game.Show("MainUI");
    EXPECT_FALSE(game.Visible("MainUI/taskStarsText"));
    game.Picture("TasksBegin");
    game.Drop({8, 2}, {7, 2});
    game.Step(2);  // the star flies to its place
    EXPECT_EQ(game.Text("MainUI/taskStarsText"), "1");
    game.Picture("TasksOneDone");

    game.Tap("MainUI/activeTask_1");  // a star of the button
    game.Step(3);                     // the finished task stays for a while
    EXPECT_EQ(game.Text("TaskUI/row_0/progressText"), "0/2");
    EXPECT_EQ(game.Text("TaskUI/taskStar"), "1/" + engine::ToText(ConstValueMgr::Constant(805)));
    game.Tap("TaskUI/row_0/helpButton");
    EXPECT_TRUE(game.Visible("TaskUI/taskHelp"));
    game.Picture("TaskWindow");
    game.Tap("TaskUI/closeButton");
    EXPECT_FALSE(game.Visible("MainUI/taskStarsText"));

    TaskModel::CurrentTaskList()[0]->SetCurrentCount(1);
    game.Tap("MainUI/taskButton");
    EXPECT_EQ(game.Text("TaskUI/row_0/progressText"), "1/2") << "progress made while the window was closed is missing";
}

// A small island with tasks of the test's own.
struct OwnTasks : testing::Test {
    SmallMap game{{"f.t.h", ".....", "ddddd"}, {{'f', flower}, {'t', tree}, {'h', tent}}};

    TaskData& Row(int32_t id, TaskType type, int32_t count)
    {
        TaskData& row = game.Row<TaskData>(id);
        row = {.id = id, .showPos = id % 10, .targetType = int32_t(type), .count = count, .skipNeed = 5};
        row.reward.defaultLoot = {1, prize};
        return row;
    }
    void Begin(std::initializer_list<int32_t> ids)
    {
        GameProto::Camp_data camp;
        for (int32_t id : ids) {
            GameProto::Task_data& task = *camp.add_task_data();
            task.set_id(uint32_t(id));
            task.set_reward(prize);
        }
        TaskModel::LoadGameDataFromServer(camp);
        game.Build();
    }
    static int32_t Count(int32_t id) { return TaskModel::AllTaskDic().At(id)->CurrentCount(); }
};

TEST_F(OwnTasks, CountWhatTheyAskForAndNothingElse)
{
    Row(9001, TaskType::Merge, 50).tragetIndex = flower;
    Row(9002, TaskType::Merge, 50).targetTag = 202;
    Row(9003, TaskType::PurifyTerrain, 50);
    Begin({9001, 9002, 9003});
    auto record = [&](auto what) {
        what();
        game.Step(0.1);
        return std::vector{Count(9001), Count(9002), Count(9003)};
    };
    using Counts = std::vector<int32_t>;
    auto mergeTwice = [] {
        for (int32_t id : {flower, tree, flower}) TaskModel::RecordOperateWithTaskTag(TaskType::Merge, id, 1);
    };
    EXPECT_EQ(record(mergeTwice), (Counts{2, 1, 0}));
    EXPECT_EQ(record([] { TaskModel::RecordOperateWithTaskTag(TaskType::Collect, flower, 1); }), (Counts{2, 1, 0}));
    EXPECT_EQ(record([&] { game.Cell(1, 0).SetStatus(MapGridState::UnlockAndCured); }), (Counts{2, 1, 1}));
    GlobalVariable::SetGameState(GameState::PlunderMode);
    EXPECT_EQ(record(mergeTwice), (Counts{2, 1, 1})) << "merges in a raid were counted";
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    for (auto [what, type] : {std::pair(Deed::Harvested, TaskType::Collect),
                              {Deed::TapGave, TaskType::Click},
                              {Deed::Faded, TaskType::NaturalDeath},
                              {Deed::Destroyed, TaskType::Destroy},
                              {Deed::Killed, TaskType::Kill},
                              {Deed::Scored, TaskType::GetScore},
                              {Deed::MergedOnDeadLand, TaskType::PurifyTerrainWithMerge}}) {
        Row(9004, type, 50).tragetIndex = flower;
        Begin({9004});
        Deeds::Tell({what, flower});
        game.Step(0.1);
        EXPECT_EQ(Count(9004), 1) << int(type);
    }
}

TEST_F(OwnTasks, CountWhatIsAlreadyOnTheMap)
{
    Row(9001, TaskType::Merge, 1).nextTask = 9011;
    game.Row<TaskData>(9001).tragetIndex = flower;
    Row(9011, TaskType::Have, 1).tragetIndex = tent;
    Row(9002, TaskType::PurifyAllTerrain, 0);
    Row(9003, TaskType::HavePurifiedTerrain, 50);
    Begin({9001, 9002, 9003});
    EXPECT_EQ(Count(9002), 10);
    EXPECT_EQ(TaskModel::CurrentTaskList()[1]->TotalCount(), 15);
    EXPECT_EQ(Count(9003), 10);

    EXPECT_FALSE(TaskModel::RefreshTheTask(*TaskModel::CurrentTaskList()[0]))
        << "a task was replaced before it was done";
    TaskModel::RecordOperateWithTaskTag(TaskType::Merge, flower, 1);
    game.Step(0.1);
    auto next = TaskModel::RefreshTheTask(*TaskModel::CurrentTaskList()[0]);
    ASSERT_TRUE(next);
    EXPECT_TRUE(next->IsCompleted());
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(prize), 2) << "not one reward for each task";
}

TEST_F(OwnTasks, CountDragonsThatThePlayerHadBefore)
{
    for (auto [task, dragon] : {std::pair(112, 50105), {116, 50106}, {119, 50305}, {122, 55004}, {124, 50107}}) {
        Row(9001, TaskType::Merge, 1).tragetIndex = flower;
        game.Row<TaskData>(9001).nextTask = task;
        Begin({9001});
        MapMgr::CreateMapObject(dragon);
        TaskModel::RecordOperateWithTaskTag(TaskType::Merge, flower, 1);
        game.Step(0.1);
        auto next = TaskModel::RefreshTheTask(*TaskModel::CurrentTaskList()[0]);
        EXPECT_TRUE(next && next->IsCompleted()) << "the player has to make a second " << dragon;
    }
}

TEST_F(OwnTasks, AreSkippedForGemsOnce)
{
    Row(9001, TaskType::Merge, 5);
    Row(9002, TaskType::Merge, 5).skipNeed = 0;
    Begin({9001, 9002});
    auto skip = [](size_t place) { return TaskModel::CompleteTaskWithDiamond(*TaskModel::CurrentTaskList()[place]); };
    PlayerData::SetCurrentGem(4);
    EXPECT_FALSE(skip(0));
    PlayerData::SetCurrentGem(20);
    EXPECT_FALSE(skip(1)) << "skipped a task that has to be done";
    uint64_t there = GameAtTheServer(game.server).essential_data().diamond();
    EXPECT_TRUE(skip(0));
    EXPECT_FALSE(skip(0));
    EXPECT_EQ(PlayerData::CurrentGem(), 15);
    game.Step(0.1);
    EXPECT_EQ(GameAtTheServer(game.server).essential_data().diamond(), there - 5);

    Row(9003, TaskType::Merge, 5).level = 7;
    GlobalVariable::SetGameState(GameState::LevelModel);
    Begin({});
    TaskModel::ShowLevelTasks({9003}, false);
    EXPECT_TRUE(skip(0));
    EXPECT_EQ(PlayerData::CurrentGem(), 10) << "skipping cost no gems in a chapter";
}

TEST_F(OwnTasks, GoOnWhenOneIsCompletedDuringItsAnimation)
{
    Row(9001, TaskType::Merge, 1).nextTask = 9011;
    Row(9011, TaskType::Merge, 1).nextTask = 9021;
    Row(9021, TaskType::Merge, 1);
    Begin({9001});
    game.Show("TaskUI");
    for (int done = 0; done < 2; done++) {
        TaskModel::CurrentTaskList()[0]->SetCurrentCount(1);
        game.Step(0.1);
    }
    game.Step(5);
    EXPECT_EQ(TaskModel::CurrentTaskList()[0]->TableData().id, 9021);
}

TEST_F(OwnTasks, KeepTheirButtonWithoutABadgeWhenAllAreDone)
{
    Row(9001, TaskType::Merge, 1);
    Begin({9001});
    game.Show("MainUI");
    TaskModel::CurrentTaskList()[0]->SetCurrentCount(1);
    game.Step(3);  // the star flies to its place
    EXPECT_TRUE(game.Visible("MainUI/taskButton"));
    EXPECT_FALSE(game.Visible("MainUI/taskStarsText"));
}

TEST_F(OwnTasks, PutTheirRewardIntoALootBallWhenThereIsNoRoom)
{
    Row(9001, TaskType::Click, 1).tragetIndex = tree;
    Begin({9001});
    for (int32_t x = 0; x < 5; x++) {
        for (int32_t y = 1; y < 3; y++) {
            if (!game.At(x, y)) MapMgr::AddMapObjectOnGrid({x, y}, flower);
        }
    }
    TaskModel::RecordOperateWithTaskTag(TaskType::Click, tree, 1);
    game.Step(0.1);
    const auto balls = MapMgr::GetBothMapObjectEntityByObjectType();
    ASSERT_EQ(balls.size(), 1u);
    EXPECT_EQ(balls[0]->node->WorldPosition().z, 0) << "the ball is drawn in front of everything else";
}

// The first free cell is often out of view.
TEST_F(OwnTasks, LetTheirRewardFlyFromTheMiddleOfTheViewToItsCell)
{
    Row(9001, TaskType::Click, 1).tragetIndex = tree;
    Begin({9001});
    TaskModel::RecordOperateWithTaskTag(TaskType::Click, tree, 1);
    TaskModel::Update();
    const MapObject* reward = MapMgr::GetMapObjectEntityByID(prize);
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->node->WorldPosition().XY(), CameraGestureMgr::Instance()->CameraPosition().XY());
    game.Step(1);
    EXPECT_EQ(MapMgr::GetPointByWorldPos(reward->node->WorldPosition()), reward->StaticPos());
}

TEST_F(OwnTasks, OfAChapterGoOnWhenItIsResumed)
{
    for (int32_t id : {9001, 9002, 9003, 9004}) Row(id, TaskType::Click, 3).level = 7;
    GlobalVariable::SetGameState(GameState::LevelModel);
    Begin({});
    auto play = [&] {
        TaskModel::RecordOperateWithTaskTag(TaskType::Click, flower, 2);
        TaskModel::Update();
    };
    for (int32_t id : {9001, 9002, 9003, 9004}) game.Row<TaskData>(id).tragetIndex = flower;
    TaskModel::ShowLevelTasks({9001, 9002, 9004}, false, {9002});
    play();
    EXPECT_EQ(TaskModel::ChapterGetStarCount(), 1) << "not one star, for the task that the server knows as done";
    TaskModel::LeaveLevel(true);
    TaskModel::SaveLevelTaskToPlayerProfile();

    TaskModel::LoadGameDataFromServer({});  // as at another start of the game
    game.Row<TaskData>(9004).count = 2;
    TaskModel::ShowLevelTasks({9001, 9002, 9003, 9004}, true);
    EXPECT_EQ(Ids(), (std::vector{9001, 9002, 9004}));
    EXPECT_EQ(TaskModel::ChapterGetStarCount(), 2) << "an update asks for no more than was done";
    play();
    EXPECT_EQ(TaskModel::ChapterGetStarCount(), 3);
    TaskModel::LeaveLevel(false);
    EXPECT_TRUE(TaskModel::AllTaskDic().Empty());

    PlayerProfile::SaveLevelTask("[{\"taskID\": ");
    ExpectException("parse error");
    TaskModel::LoadGameDataFromServer({});
}

TEST_F(OwnTasks, ShowTheirProgressAgainAfterAReload)
{
    game.Show("MainUI");
    Row(9001, TaskType::Click, 5);
    Begin({9001});
    for (int reload = 0; reload < 2; reload++) {
        TaskModel::CurrentTaskList()[0]->SetCurrentCount(reload + 1);
        game.Step(0.5);
        EXPECT_TRUE(game.Visible("MainUI/taskTip"));
        engine::Tweens::KillFinite();
        EXPECT_FALSE(game.Visible("MainUI/taskTip"));
    }
}

TEST_F(OwnTasks, ShowTheProgressOfTheirOwnMapOnly)
{
    game.Show("MainUI");
    for (int32_t id : {9001, 9002}) Row(id, TaskType::Click, 5);
    Row(9003, TaskType::Have, 5).tragetIndex = flower;
    Begin({9001, 9002});
    for (const auto& task : TaskModel::CurrentTaskList()) task->SetCurrentCount(1);
    game.Step(0.5);
    ASSERT_TRUE(game.Visible("MainUI/taskTip"));
    UIMgr::HideUI(UIDef::MainUI);
    game.Step(3);
    UIMgr::ShowUI(UIDef::MainUI);
    Begin({9001});
    game.Step(0.5);
    EXPECT_FALSE(game.Visible("MainUI/taskTip")) << "the second task's progress appears on the new map";
    Begin({9003});
    game.Step(0.5);
    EXPECT_TRUE(game.Visible("MainUI/taskTip")) << "nothing tells that a flower is here already";
}

TEST_F(OwnTasks, EndTheBurstOfTheLastMapsStar)
{
    game.Show("MainUI");
    Row(9001, TaskType::Click, 1);
    Begin({9001});
    const auto* star = game.driver->Find("MainUI/activeTask")->Get<Image>();
    TaskModel::CurrentTaskList()[0]->SetCurrentCount(1);
    ASSERT_TRUE(game.Until([&] { return star->sprite->name.starts_with("Mission"); }));
    UIMgr::HideUI(UIDef::MainUI);
    Begin({9001});
    UIMgr::ShowUI(UIDef::MainUI);
    game.Step(0.1);
    EXPECT_EQ(star->sprite->name, "icon_star_2_empty");
}

TEST_F(OwnTasks, ShowTheirProgressAtMostFiveTimes)
{
    const std::pair<int32_t, std::vector<float>> cases[] = {
        {10, {2, 4, 6, 8, 10}}, {7, {1.4f, 2.8f, 4.2f, 5.6f, 7}}, {3, {1, 2, 3}}, {0, {}}};
    for (const auto& [total, expected] : cases) {
        TaskGameData task(Row(9001, TaskType::Click, total));
        std::vector<float> tips;
        for (; task.CurrentTipNeedValue(); task.NextTip()) tips.push_back(*task.CurrentTipNeedValue());
        ASSERT_EQ(tips.size(), expected.size()) << total;
        for (size_t i = 0; i < tips.size(); i++) EXPECT_FLOAT_EQ(tips[i], expected[i]);
    }
}

}  // namespace

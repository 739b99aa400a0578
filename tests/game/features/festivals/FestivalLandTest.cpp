#include <network.pb.h>

#include "engine/scene/Drawing.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/devtools/MapScript.h"
#include "game/features/festivals/FestivalDeals.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/TapResponse.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/map/loot/LockedObject.h"
#include "game/map/loot/SpecialBall.h"
#include "game/map/MapMgr.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/TaskRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Conversations.h"
#include "tests/AskServer.h"
#include "tests/game/boot/Program.h"

namespace {

constexpr int32_t light = 80003, points = 50, specialBall = MapObject::OBJECT_ID_SPECIAL_BALL;

// The large festival of January, whose land is stored on this device only.
struct FestivalLand : testing::Test, Program {
    FestivalLand()
    {
        server.emplace(disk.Path("festival.db"), "Map_BaseCamp@10");
        constexpr int64_t fifthOfJanuary = 1799107200;
        server->SetClock(fifthOfJanuary * 1000);
        UntilTheIslandStands();
        driver->Step(1);
    }
    void Wait()
    {
        for (int tenth = 0; tenth < 100 && MapMgr::IsMapInitialzeLoading(); tenth++) driver->Step(0.1);
        driver->Step(3);
    }
    void Enter()
    {
        if (InFestival()) return;
        UIMgr::BackwardToUI(UIDef::MainUI);  // closes all announcements
        ASSERT_TRUE(MajorFestivalsModel::IsActivityOpen());
        UIMgr::HideUI(UIDef::MainUI);
        UIMgr::ShowUI(UIDef::MajorFestivalsUI);
        Wait();
    }
    void GoHome()
    {
        driver->Tap("MajorFestivalsSceneUI/backBaseCampButton");
        Wait();
    }
    void Break()
    {
        listener->HangUp();
        losesAnswers = false;
        driver->Step(8);
        ASSERT_EQ(NetMgr::GetClientState(), engine::SocketState::Connected);
    }

    void RefuseToSayWhatIsOn()  // only the next request is refused
    {
        GameProto::Get_festival_open_data_response refusal;
        refusal.set_status(GameProto::LARGE_FESTIVAL_EVENT_STATUS_UNKNOWN_ERROR);
        server->Reply(refusal);
    }

    MapObject* Put(int32_t id)
    {
        for (const MapGrid* cell : MapMgr::MapGrids()) {
            if (cell->Status() != MapGridState::UnlockAndCured || cell->entity) continue;
            return MapMgr::AddMapObjectOnGrid(cell->point, id);
        }
        return nullptr;
    }
    static int32_t Count(int32_t id) { return MapMgr::GetMapObjectEntityCountByID(id); }
    static int32_t LightsCounted() { return TaskModel::CurrentTaskList().at(2)->CurrentCount(); }

    int32_t PointsThere()
    {
        auto answer = AskServer<GameProto::Response_large_festival_event_data>(
            *server, NetAPIDef::eCTS_GET_LARGE_FESTIVAL_EVENT_DATA);
        auto sum = int32_t(answer.data().score());
        for (uint32_t level = 0; level < answer.data().level(); level++) {
            sum += TableDataMgr::GetSinglePassportData(MajorFestivalsModel::GetPassportDataID(int32_t(level)))->needExp;
        }
        return sum;
    }
    GameProto::Essential_data PurseThere() { return GameAtTheServer(*server).essential_data(); }
    int32_t GemsThere() { return int32_t(PurseThere().diamond()); }
    int32_t GoldThere() { return int32_t(PurseThere().coin()); }
};

}  // namespace

TEST_F(FestivalLand, ALightCountsOnceWhereverItsAnswerWasLost)
{
    enum { Broken, Killed, KilledAfterwards, AtHome, Unheard };
    for (int how : {Broken, Killed, KilledAfterwards, AtHome, Unheard}) {
        SCOPED_TRACE(how);
        Enter();
        int32_t before = PointsThere(), counted = LightsCounted();
        MapObject* thing = Put(light);
        ASSERT_TRUE(thing);
        losesAnswers = how != AtHome && how != KilledAfterwards;
        if (how == Unheard) listener->HangUp();
        thing->tap.ClickOutPut();
        if (how == AtHome) GoHome();
        if (how != Unheard) driver->Step(0.2);
        how == Killed || how == KilledAfterwards ? Kill() : Break();
        Enter();
        // Lights of which the server has heard are gone. The others still lie on the land.
        EXPECT_EQ(PointsThere(), before + (how == Unheard ? 0 : points)) << "the server has counted other points";
        EXPECT_EQ(Count(light), how == Unheard) << "wrong number of lights on the land";
        EXPECT_EQ(MajorFestivalsModel::AllPoints(), PointsThere());
        if (how == KilledAfterwards) EXPECT_EQ(LightsCounted(), counted + 1) << "the light did not count for the task";
    }
}

TEST_F(FestivalLand, ASecondTapOnALightSparesTheOneBehindIt)
{
    Enter();
    auto isFree = [](Point place) {
        const MapGrid* cell = MapMgr::GetMapGridData(place);
        return cell && cell->Status() == MapGridState::UnlockAndCured && !cell->entity;
    };
    const Point behind{1, 1};
    const auto& cells = MapMgr::MapGrids();
    auto cell = std::ranges::find_if(
        cells, [&](const MapGrid* one) { return isFree(one->point) && isFree(one->point + behind); });
    ASSERT_NE(cell, cells.end());
    const Point place = (*cell)->point;
    const MapObject* tapped = MapMgr::AddMapObjectOnGrid(place, light);
    MapMgr::AddMapObjectOnGrid(place + behind, light);
    CameraGestureMgr* camera = CameraGestureMgr::Instance();
    camera->MoveCameraInstant(tapped->node->Position());
    const engine::Rect picture = engine::WorldBounds(*tapped->EntityNode());
    const engine::Vec2 top =
        camera->gameCamera->WorldToScreen(engine::Vec3(picture.Middle() + engine::Vec2(0, 0.4f * picture.height)));

    const int32_t before = MajorFestivalsModel::AllPoints();
    isSlow = true;
    for (int tap = 0; tap < 2; tap++) {
        driver->Tap(top);
        driver->Step(0.25);
    }
    isSlow = false;
    listener->SendUnasked();
    driver->Step(1);
    EXPECT_EQ(MajorFestivalsModel::AllPoints(), before + points) << "not exactly one light was handed in";
}

TEST_F(FestivalLand, ALightThatIsHandedInMergesWithNoOther)
{
    constexpr int32_t smallLight = 80001;
    Enter();
    auto row = [](const MapGrid* cell) { return MapMgr::GetContainMapGridDatas(cell->point, {3, 1}); };
    auto isLiving = [](const MapGrid* cell) { return cell->Status() == MapGridState::UnlockAndCured; };
    auto first = std::ranges::find_if(MapMgr::MapGrids(), [&](const MapGrid* cell) {
        return row(cell).size() == 3 && std::ranges::all_of(row(cell), isLiving);
    });
    ASSERT_NE(first, MapMgr::MapGrids().end());
    const std::vector<MapGrid*> cells = row(*first);
    for (const MapGrid* cell : cells) {
        if (cell->entity) MapMgr::RemoveMapObjectEntity(*cell->entity);
    }
    int32_t before = PointsThere(), lights = Count(smallLight);
    MapObject* given = MapMgr::AddMapObjectOnGrid(cells[0]->point, smallLight);
    MapMgr::AddMapObjectOnGrid(cells[1]->point, smallLight);
    losesAnswers = true;
    given->tap.ClickOutPut();
    ObjectDrop::MoveEnd(*MapMgr::AddMapObjectOnGrid(cells[2]->point, smallLight), cells[2]);
    driver->Step(2);
    Break();
    Enter();
    EXPECT_GT(PointsThere(), before);
    EXPECT_EQ(Count(smallLight), lights + 2);
}

TEST_F(FestivalLand, WhatGemsHaveOpenedStaysOpenAndIsPaidOnce)
{
    constexpr int32_t price = 30;
    for (bool isAnswered : {true, false}) {
        SCOPED_TRACE(isAnswered);
        Enter();
        int32_t gems = GemsThere();
        MapObject* ball = Put(specialBall);
        ball->node->Get<SpecialBall>()->SpecialInit(10204);
        losesAnswers = !isAnswered;
        ball->life.StartSurvivalTurnOnTheTimer(0.01f);  // the ball is about to disappear
        FestivalDeals::Open(*ball, price);
        driver->Step(1);
        EXPECT_EQ(PlayerData::CurrentGem(), gems - price * isAnswered);
        isAnswered ? Kill() : Break();
        Enter();
        EXPECT_EQ(GemsThere(), gems - price);
        EXPECT_EQ(PlayerData::CurrentGem(), gems - price);
        ball = MapMgr::GetMapObjectEntityByID(specialBall);
        ASSERT_TRUE(ball);
        EXPECT_EQ(ball->mapObjectStatus, MAP_OBJECT_STATUS::Normal);
        MapMgr::RemoveMapObjectEntity(*ball);
    }
}

TEST_F(FestivalLand, BoughtGoodsThatFoundNoCellStillFloatAtTheNextVisit)
{
    Enter();
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGold, 300);
    while (Put(light)) {
    }
    ShopUIModel::BuyGoods(*ShopUIModel::GetCurrntFestivalLevelShop().at(0));
    driver->Step(1);
    size_t balls = MapMgr::AllTrophyBallList().size();
    EXPECT_GT(balls, 0u);
    for (bool isKilled : {false, true}) {
        isKilled ? Kill() : GoHome();
        Enter();
        EXPECT_EQ(MapMgr::AllTrophyBallList().size(), balls) << isKilled;
    }
}

TEST_F(FestivalLand, AComboBallGivesItsGoldOnceThereAndAtHome)
{
    constexpr int32_t chain = 5, gold = 540;  // the ball gives half of the gold each time it appears
    for (bool isThere : {false, true}) {
        SCOPED_TRACE(isThere);
        if (isThere) Enter();
        int32_t before = GoldThere();
        BatterballMgr::AddBatterBall(chain, {6, 6});
        driver->Step(1);
        for (int visit = 0; visit < 3; visit++) {
            Kill();
            if (isThere) Enter();
        }
        EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(73004), 0);
        EXPECT_EQ(GoldThere(), before + gold);
    }
}

TEST_F(FestivalLand, IsBuiltAgainAfterABreakDuringItsFirstBuild)
{
    UIMgr::HideUI(UIDef::MainUI);
    UIMgr::ShowUI(UIDef::MajorFestivalsUI);
    listener->HangUp();
    driver->Step(1 / 30.0);  // in the next frame the island would be complete
    Kill();
    EXPECT_FALSE(MajorFestivalsChapterModel::IsCache()) << "half an island was stored";
    Enter();
    EXPECT_GT(MapMgr::EntityMapObjectDic().Size(), 5u);
}

TEST_F(FestivalLand, ThreeDragonsLikeThoseAtHomeComeThroughTheGateThatWakes)
{
    constexpr int32_t builder = 50205, attacker = 50405;  // neither lives on the festival's land
    for (int32_t id : {builder, attacker}) MapMgr::AddMapObjectOnPosition(Point(8, 3), id);
    Enter();
    ASSERT_EQ(Count(builder) + Count(attacker), 0);
    MapScript::Play(*driver, "cure", "80401");
    for (int second = 0; second < 150; second++) driver->Step(1, 10);
    EXPECT_EQ(Count(builder) + Count(attacker), 3);
}

TEST_F(FestivalLand, LeadsToTheNextIslandWhileTheServerDoesNotSayWhatIsOn)
{
    Enter();
    int32_t first = MajorFestivalsChapterModel::CurrentChapterIndex();
    for (int lights = 0; lights < 10; lights++) {
        Put(light)->tap.ClickOutPut();
        driver->Step(0.2);
    }
    driver->Step(3);
    RefuseToSayWhatIsOn();
    MonthlyActivityModel::AgainRequestServerGameData();
    driver->Step(1);
    TapResponse::Event_PortalBeClick().Raise();
    driver->Step(1);
    driver->Tap("MajorFestivalsSceneUI/nextChapterOKButton");
    Wait();
    EXPECT_EQ(MajorFestivalsChapterModel::CurrentChapterIndex(), first + 1);
    EXPECT_FALSE(MapMgr::MapGrids().empty());
    const std::vector<int32_t>& tasks = MajorFestivalsChapterModel::CurrentLevelData()->taskList;
    ASSERT_FALSE(TaskModel::CurrentTaskList().empty());
    EXPECT_EQ(std::ranges::count(tasks, TaskModel::CurrentTaskList()[0]->TableData().id), 1);
}

TEST_F(FestivalLand, IsKeptWhileTheServerDoesNotSayWhatIsOn)
{
    Enter();
    RefuseToSayWhatIsOn();
    MonthlyActivityModel::AgainRequestServerGameData();
    driver->Step(1);
    ASSERT_TRUE(Put(light));
    int32_t lights = Count(light);
    GoHome();
    MonthlyActivityModel::AgainRequestServerGameData();
    driver->Step(1);
    Enter();
    EXPECT_EQ(Count(light), lights);
}

TEST_F(FestivalLand, IsKeptWhenTheServerStatesAnImpossibleStart)
{
    using namespace GameProto;
    Enter();
    GoHome();
    const auto sound =
        AskServer<Response_large_festival_event_data>(*server, NetAPIDef::eCTS_GET_LARGE_FESTIVAL_EVENT_DATA);
    for (uint64_t start : {0, INT32_MAX}) {
        auto strange = sound;
        strange.mutable_data()->mutable_open_data()->set_start_time(start);
        MajorFestivalsModel::RequestCallBack(strange);
        MajorFestivalsModel::RequestCallBack(sound);
        EXPECT_TRUE(MajorFestivalsChapterModel::IsCache()) << start;
    }
}

TEST_F(FestivalLand, HasAWindWithGifts)
{
    Enter();
    auto gifts = [] {
        size_t all = 0;
        for (const auto& [id, list] : MapMgr::NoSaveEntityMapObjectDic()) all += list.size();
        return all;
    };
    for (int second = 0; second < 60 && !gifts(); second++) driver->Step(1);
    EXPECT_GT(gifts(), 0u);
}

TEST_F(FestivalLand, IsHealedByPowerThatIsStillFlyingWhenThePlayerGoesHome)
{
    auto healed = [] {
        int32_t sum = 0;
        for (const MapGrid* cell : MapMgr::MapGrids()) sum += cell->CurPurificationValue();
        return sum;
    };
    Enter();
    int32_t before = healed();
    Point middle{MapMgr::MapWidth() / 2, MapMgr::MapHeight() / 2};
    MapMgr::CreatPurificationPowerLogic(middle, MapMgr::GetWorldPosByPoint(middle), 70101, 2);
    driver->Step(0.2);
    ASSERT_EQ(healed(), before);
    GoHome();
    Enter();
    EXPECT_EQ(healed(), before + 2);
}

TEST_F(FestivalLand, KeepsThePrizeOfATaskThatEndsAsThePlayerGoesHome)
{
    Enter();
    const auto& tasks = TaskModel::CurrentTaskList();
    auto cure = std::ranges::find(tasks, int32_t(TaskType::PurifyTerrain),
                                  [](const TaskModel::Task& task) { return task->TableData().targetType; });
    ASSERT_NE(cure, tasks.end());
    const int32_t prize = (*cure)->RewardID(), before = Count(prize);
    (*cure)->SetCurrentCount((*cure)->TotalCount() - 1);
    Point middle{MapMgr::MapWidth() / 2, MapMgr::MapHeight() / 2};
    MapMgr::CreatPurificationPowerLogic(middle, MapMgr::GetWorldPosByPoint(middle), 70101, 1000);
    driver->Step(0.2);
    ASSERT_EQ(Count(prize), before);
    GoHome();
    Enter();
    EXPECT_EQ(Count(prize), before + 1);
}

TEST_F(FestivalLand, ShowsANoticeWhenTheServerSaysThatTheFestivalIsOver)
{
    constexpr int64_t dayWithoutFestivals = 1801310400;
    server->Now = [] { return dayWithoutFestivals * 1000; };
    GameProto::Large_festival_event_common_response notice;
    notice.set_status(GameProto::LARGE_FESTIVAL_EVENT_STATUS_UNOPEND);
    listener->SendToAll(conversations::Frame({NetAPIDef::eSTC_EVENT_NOT_OPEN, 0, notice.SerializeAsString()}));
    driver->Step(0.5);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::MonthActivityOverUI));
}

#include <network.pb.h>

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/Builder.h"
#include "game/map/entities/MapObject.h"
#include "game/map/records/DataConvert.h"
#include "game/map/widgets/SkipTimeUICtrl.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/CommonRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "tests/AskServer.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t tent = 30101, site = 73201, dragon = 50102;

// A tent and a building site, and dragons that do only what they are told.
struct Homes : SmallMap {
    Homes() : SmallMap({"....", "h..s", "...."}, {{'h', tent}, {'s', site}})
    {
        Row<BuildingAttributesData>(tent).time = 60;
        Row<MonsterAttributesData>(dragon).ap = 6;
        BuildShopData& shop = Row<BuildShopData>(1);
        shop.buildingID = tent;
        shop.buildTime = 600;
        shop.skipNeedDiamond = 50;
        Build();
    }
    MapObject& Tent() { return *At(0, 1); }
    MapObject& Site() { return *At(3, 1); }
    MapObject& Dragon(int32_t ap)
    {
        MapObject& made = *MapMgr::CreateMapObject(dragon);
        made.worker.SetCurrentAP(ap);
        made.isTimeStill = true;
        DataConvert::AddMonsterToServer(made);
        return made;
    }
    std::vector<MapObject*> Sleepers(std::vector<int32_t> strengths)
    {
        std::vector<MapObject*> all;
        for (int32_t ap : strengths) {
            all.push_back(&Dragon(ap));
            all.back()->sleeper.GoTo(Tent());
            all.back()->SwitchStatus(StatusName::EnterHomeAnimation);
            Step(1);
        }
        return all;
    }
};

bool IsAwake(const MapObject* monster)
{
    return std::ranges::find(MapMgr::ActiveMonsterList(), monster) != MapMgr::ActiveMonsterList().end();
}

}  // namespace

TEST(Foundation, GrowsOnlyWhileDragonsBuildAndFasterWithMoreOfThem)
{
    Homes game;
    MapObject &first = game.Dragon(6), &second = game.Dragon(6);
    Foundation& site = game.Site().foundation;
    auto build = [&](MapObject& monster) {
        monster.walk.targetObject = &game.Site();
        monster.SwitchStatus(StatusName::Build);
    };
    build(first);
    game.Step(60);
    EXPECT_NEAR(site.GetBuildProgress(), 0.1f, 0.001f);
    build(second);  // 540 seconds are left for one dragon; two need three quarters of that
    game.Step(81);
    EXPECT_NEAR(site.GetBuildProgress(), 0.28f, 0.001f);
    first.SwitchStatus(StatusName::Idle);
    second.SwitchStatus(StatusName::Idle);
    game.Step(60);
    EXPECT_NEAR(site.GetBuildProgress(), 0.28f, 0.001f);  // no dragon is building

    build(first);
    build(second);
    game.Step(600);
    EXPECT_EQ(game.At(3, 1)->Id(), tent);
    EXPECT_EQ(first.worker.CurrentAP(), 5);
    EXPECT_EQ(second.worker.CurrentAP(), 5);
    EXPECT_EQ(first.CurrentStatus(), StatusName::Idle);
    GameProto::Login_data saved = GameAtTheServer(game.server);
    EXPECT_EQ(saved.game_data().monster_list(0).list(0).ap(), 5u);
}

TEST(Foundation, MonstersWalkThereByThemselvesAndStopWhenItIsTakenAway)
{
    Homes game;
    MapObject& monster = game.Dragon(6);
    monster.isTimeStill = false;
    Builder::GoTo(monster, game.Site());
    game.Step(10);
    EXPECT_EQ(monster.CurrentStatus(), StatusName::Build);
    EXPECT_TRUE(game.Visible("BuildSlider/slider"));
    game.Site().SetDraged(true);
    EXPECT_EQ(monster.CurrentStatus(), StatusName::Idle);
    game.Step(0.1);
    EXPECT_FALSE(game.Visible("BuildSlider/slider"));
}

TEST(SkipTime, FinishesABuildingForGems)
{
    Homes game;
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, 60);
    SkipTimeUICtrl::Offer(game.Site());
    game.Step(0.5);
    EXPECT_EQ(game.Text("SkipTimeUI/gemCount"), "50");
    game.Tap("SkipTimeUI/gemButton");
    EXPECT_EQ(game.At(3, 1)->Id(), tent);
    EXPECT_EQ(PlayerData::CurrentGem(), 10);
    EXPECT_FALSE(game.Visible("SkipTimeUI"));
}

TEST(SkipTime, NeverCostsMoreThanThePriceShown)
{
    Homes game;
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, 100);
    game.Row<BuildingAttributesData>(tent).time = 2400;
    game.Sleepers({0});
    SkipTimeUICtrl::Offer(game.Tent());
    game.Step(0.5);
    EXPECT_EQ(game.Text("SkipTimeUI/gemCount"), "10");
    game.Sleepers({0});  // another dragon goes to bed while the panel is open
    game.Tap("SkipTimeUI/gemButton");
    EXPECT_EQ(PlayerData::CurrentGem(), 100);
    EXPECT_EQ(game.Text("SkipTimeUI/gemCount"), "20");
    game.Tap("SkipTimeUI/gemButton");
    EXPECT_EQ(PlayerData::CurrentGem(), 80);
    EXPECT_FALSE(game.Visible("SkipTimeUI"));
}

TEST(SleepBuilding, TiredDragonsWakeOneByOneInTheirOrder)
{
    Homes game;
    auto sleepers = game.Sleepers({0, 5, 0});
    SleepBuilding& beds = game.Tent().sleepBuilding;
    EXPECT_EQ(beds.GetNeedSleepCount(), 2);
    EXPECT_TRUE(game.Visible("SleepSlider/slider"));

    game.Step(63);
    EXPECT_TRUE(IsAwake(sleepers[0]));
    EXPECT_EQ(sleepers[0]->worker.CurrentAP(), 6);
    EXPECT_EQ(sleepers[2]->CurrentStatus(), StatusName::Sleeping);
    game.Step(63);
    EXPECT_TRUE(IsAwake(sleepers[2]));
    EXPECT_EQ(beds.SleepTimeMillisecond(), -1);
    EXPECT_FALSE(game.Visible("SleepSlider/slider"));
}

TEST(SleepBuilding, AllDragonsWhoseTimeIsUpWakeAfterTheGameStoodStill)
{
    Homes game;
    auto sleepers = game.Sleepers({0, 0, 0});
    int64_t away = int64_t(game.Tent().sleepBuilding.SecondsLeft()) + 70;
    TimerMgr::SetMillisecond(TimerMgr::GetMillisecond() + away * 1000);
    game.Step(3);
    EXPECT_TRUE(IsAwake(sleepers[0]));
    EXPECT_TRUE(IsAwake(sleepers[1]));
    EXPECT_EQ(sleepers[2]->CurrentStatus(), StatusName::Sleeping);
}

TEST(SleepBuilding, ATapCallsOutTheLastDragonThatIsNotTired)
{
    Homes game;
    game.Row<ConstValue>(101).value = 0;  // the most dragons that may be awake
    auto sleepers = game.Sleepers({5, 0, 3});
    game.Tent().sleepBuilding.ClickSleepBuilding();
    EXPECT_EQ(sleepers[2]->CurrentStatus(), StatusName::QuitHomeAnimation);
    EXPECT_EQ(sleepers[2]->worker.CurrentAP(), 3);
    EXPECT_EQ(sleepers[0]->CurrentStatus(), StatusName::Sleeping);
}

TEST(SleepBuilding, GemsWakeAsManyDragonsAsMayBeAwake)
{
    Homes game;
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, 100);
    game.Row<BuildingAttributesData>(tent).time = 3060;
    auto sleepers = game.Sleepers({0, 0, 0});
    SleepBuilding& beds = game.Tent().sleepBuilding;
    game.Step(beds.SecondsLeft() - 100);
    EXPECT_EQ(beds.CalculateSkipSleepTimeGem(3), 26);
    EXPECT_EQ(beds.CalculateSkipSleepTimeGem(1), 1);

    game.Row<ConstValue>(101).value = 0;  // even when no dragon may be awake, gems wake one
    beds.RequestServer_SkipSleepTime();
    EXPECT_EQ(sleepers[0]->worker.CurrentAP(), 7);
    EXPECT_EQ(beds.GetNeedSleepCount(), 2);
    EXPECT_NEAR(beds.SecondsLeft(), 3060, 1);
    EXPECT_EQ(PlayerData::CurrentGem(), 99);
}

TEST(SleepBuilding, DragonsWhoseTimeIsUpAreAwakeAtTheNextLogin)
{
    struct Case {
        int64_t late;  // seconds since the first dragon should have woken up
        std::vector<int32_t> strengths;
        int64_t next;  // seconds until the next dragon wakes up, or -1
    };
    constexpr int64_t impossible = -(int64_t(1) << 50);
    for (const Case& one : {Case{-5, {0, 0}, 5}, Case{0, {6, 0}, 60}, Case{150, {6, 6, 6, 0}, 30}, Case{150, {6}, -1},
                            Case{impossible, {0}, 120}}) {
        SCOPED_TRACE(one.late);
        Homes game;
        MapObjectGameData home{.id = tent, .x = 0, .y = 1};
        home.sleep_TimeStamp = TimerMgr::GetMillisecond() - one.late * 1000;
        for (int32_t i = 1; i <= int32_t(one.strengths.size()); i++) {
            game.snapshot.objects.entityList.push_back({.id = dragon, .only_id = i, .actionPoints = 0});
            home.sleeper_List.push_back({dragon, i});
        }
        game.snapshot.objects.entityList.push_back(home);
        game.Build();
        std::vector<int32_t> strengths;
        for (int32_t i = 1; i <= int32_t(one.strengths.size()); i++) {
            strengths.push_back(MapMgr::AllBaseCampMonsterDic().Get(i)->worker.CurrentAP());
        }
        EXPECT_EQ(strengths, one.strengths);
        float left = game.Tent().sleepBuilding.SecondsLeft();
        EXPECT_NEAR(left, float(std::max<int64_t>(one.next, 0)), 1);
    }
}

TEST(SleepBuilding, DragonsThatLoseTheirHouseLookForAnother)
{
    Homes game;
    auto sleepers = game.Sleepers({0});
    MapObject& onItsWay = game.Dragon(0);
    onItsWay.sleeper.GoTo(game.Tent());
    MapMgr::RemoveMapObjectEntity(game.Tent());
    EXPECT_EQ(onItsWay.CurrentStatus(), StatusName::Idle);
    MapObject* other = MapMgr::AddMapObjectOnGrid({1, 1}, tent);
    onItsWay.isTimeStill = sleepers[0]->isTimeStill = false;
    game.Step(15);
    EXPECT_EQ(other->sleepBuilding.GetNeedSleepCount(), 2);
    EXPECT_EQ(MapMgr::SleepMonsterList().size(), 2u);
}

TEST(SleepBuilding, TheServerKnowsWhichDragonsSleepWhereAndForHowLong)
{
    TestGame game;
    auto openIsland = [&] {
        MapMgr::LoadDataFromServer(GameAtTheServer(game.server).game_data());
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
        return MapMgr::GetMapObjectEntityByID(tent);
    };
    MapObject* home = openIsland();
    std::vector<int32_t> numbers;
    for (int i = 0; i < 3; i++) {
        MapObject* monster = MapMgr::CreateMapObject(dragon);
        monster->worker.SetCurrentAP(0);
        DataConvert::AddMonsterToServer(*monster);
        monster->sleeper.GoTo(*home);
        monster->SwitchStatus(StatusName::EnterHomeAnimation);
        numbers.push_back(monster->monsterOnlyId);
    }
    game.Step(302);  // the first dragon has slept enough
    home = openIsland();
    std::vector<int32_t> asleep;
    for (const MapObject* monster : home->sleepBuilding.SleeperList()) asleep.push_back(monster->monsterOnlyId);
    EXPECT_EQ(asleep, (std::vector{numbers[1], numbers[2]}));
    EXPECT_NEAR(home->sleepBuilding.SecondsLeft(), 298, 2);
    EXPECT_EQ(MapMgr::AllBaseCampMonsterDic().Get(numbers[0])->worker.CurrentAP(), 6);
}

TEST(AwakeMonsters, FightersOfARaidKeepTheirPlaces)
{
    Homes game;
    GlobalVariable::SetGameState(GameState::PlunderMode);
    std::vector<MapObject*> fighters;
    for (int32_t i = 0; i < 3; i++) {
        fighters.push_back(MapMgr::CreateMapObject(dragon));
        fighters.back()->isTimeStill = true;
        fighters.back()->node->SetWorldPosition({float(i * 6), 0});
    }
    game.Step(1);
    for (int32_t i = 0; i < 3; i++) EXPECT_NEAR(fighters[size_t(i)]->node->WorldPosition().x, i * 6, 0.01) << i;
}

TEST(AwakeMonsters, GoToBedWhenTooManyAreAwake)
{
    Homes game;
    int32_t& limit = game.Row<ConstValue>(101).value = 0;
    auto sleepers = game.Sleepers({0, 4, 5});
    limit = 1;
    MapMgr::DelayTriggerControlMonsterLimit();
    game.Step(3);
    EXPECT_EQ(MapMgr::ActiveMonsterList(), std::vector{sleepers[1]});

    // When a new dragon is born, one of the two goes to bed. The next check must not send the other one too.
    MapObject& born = game.Dragon(6);
    for (int look = 0; look < 2; look++) {
        MapMgr::DelayTriggerControlMonsterLimit();
        game.Step(0.1);
        EXPECT_EQ(sleepers[1]->CurrentStatus(), StatusName::MoveToSleep);
        EXPECT_EQ(born.CurrentStatus(), StatusName::Idle);
    }
}

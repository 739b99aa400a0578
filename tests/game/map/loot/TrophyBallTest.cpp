#include "game/map/loot/TrophyBall.h"

#include <network.pb.h>

#include "engine/motion/Tweens.h"
#include "engine/scene/Node.h"
#include "engine/scene/SpriteView.h"
#include "game/boot/FullSave.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/Speciality.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/ShowObjectData.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/SmallMap.h"

using engine::Vec2;
using engine::Vec3;

namespace {

using Rows = std::vector<std::string>;
using Ids = std::vector<int32_t>;

constexpr int32_t egg = 20101, sprout = 20102, castle = 20118, stone = 20401, boulder = 20402, dragon = 50302;

// An island on which three eggs become a castle of four cells, and three stones a boulder of one.
class Island : public SmallMap {
public:
    explicit Island(Rows rows) : SmallMap(std::move(rows), {{'e', egg}, {'C', castle, 2}, {'s', stone}, {'b', boulder}})
    {
        Row<MergeEventData>(egg) = {.id = egg, .targetID = castle};
        Row<MergeEventData>(stone) = {.id = stone, .targetID = boulder};
    }

    void Drag(Point from, Point to)
    {
        driver->Drag(Screen(MapMgr::GetWorldPosByPointCenter(from)), Screen(MapMgr::GetWorldPosByPointCenter(to)));
        Step(3);
    }
    void Tap(const MapObject& ball)
    {
        driver->Tap(Screen(ball.node->WorldPosition() + Vec3(0, 1)));
        Step(1);
    }

    void Flick(const MapObject& ball, Vec3 way)
    {
        const Vec3 from = ball.node->WorldPosition() + Vec3(0, 1);
        driver->Drag(Screen(from), Screen(from + way), 0.1);
        Step(1);
    }

    // The loot balls that the server has stored, each as the ids of its contents.
    std::vector<Ids> FloatingAtTheServer()
    {
        std::vector<Ids> balls;
        NetMgr::Send(NetAPIDef::eCTS_GAMESER_GET_GAME_INFO, nullptr, [&](int32_t, const NetMgr::Message* reply, bool) {
            const auto& game = *static_cast<const GameProto::Login_data*>(reply);
            for (const auto& ball : game.game_data().camp_data().floating()) {
                Ids& contents = balls.emplace_back();
                for (const auto& content : ball.include_objects()) contents.push_back(int32_t(content.id()));
            }
        });
        Step(0.2);
        return balls;
    }

private:
    static Vec2 Screen(Vec3 place) { return CameraGestureMgr::Instance()->gameCamera->WorldToScreen(place); }
};

std::vector<Ids> Floating()
{
    std::vector<Ids> balls;
    for (const MapObject* ball : MapMgr::AllTrophyBallList()) {
        Ids& contents = balls.emplace_back();
        for (const auto& content : ball->node->Get<TrophyBall>()->TrophyBallData().object_list)
            contents.push_back(content.id);
    }
    return balls;
}

}  // namespace

TEST(TrophyBall, AnObjectWithoutRoomFloatsUntilThereIsSome)
{
    Island game({"eee", "sss"});
    game.Drag({0, 1}, {1, 1});
    EXPECT_EQ(game.Land(), (Rows{"...", "sss"}));
    ASSERT_EQ(Floating(), std::vector<Ids>{{castle}});
    EXPECT_EQ(game.FloatingAtTheServer(), std::vector<Ids>{{castle}});

    MapObject& ball = *MapMgr::AllTrophyBallList()[0];
    game.Tap(ball);
    EXPECT_EQ(Floating(), std::vector<Ids>{{castle}})
        << "the castle came out of the ball although there is no room yet";

    game.Drag({0, 0}, {1, 0});
    EXPECT_EQ(game.Land(), (Rows{"...", ".b."}));
    game.Drag({1, 0}, {0, 0});
    game.Tap(ball);
    EXPECT_EQ(game.Land(), (Rows{".??", "bC?"}));
    EXPECT_TRUE(Floating().empty());
    EXPECT_TRUE(TrophyBallMgr::BaseCampTrophyBallList().empty());
    EXPECT_TRUE(game.FloatingAtTheServer().empty());
}

TEST(TrophyBall, WithTooManyBallsNoObjectIsPushedIntoANewOne)
{
    Island game({"..s", "C.s"});
    game.Row<ClientValueData>(103).value = "1";
    const Rows before{"??s", "C?s"};
    TrophyBallMgr::AddTrophyBall(Point(0, 0), {egg});
    TrophyBallMgr::AddTrophyBall(Point(0, 0), {egg});
    game.Step(1);
    game.Drag({2, 0}, {1, 0});
    EXPECT_EQ(game.Land(), before);
    EXPECT_EQ(Floating().size(), 2u);

    game.Row<ClientValueData>(103).value = "2";
    game.Drag({2, 0}, {1, 0});
    EXPECT_EQ(game.Land(), (Rows{"..s", ".s."}));
    EXPECT_EQ(Floating().back(), Ids{castle});
}

TEST(TrophyBall, TheLastContentsComeOutFirstAndTheRestStays)
{
    Island game({"s.", "s."});
    MapObject& ball = *TrophyBallMgr::AddTrophyBall(Point(0, 0), {egg, sprout, dragon, stone});
    ObjectReport report;
    report.AddFloating(&ball);
    report.Send(GameProto::OBJECT_ACT_TYPE_NIL);
    game.Step(1);
    game.Tap(ball);
    EXPECT_EQ(game.FloatingAtTheServer(), std::vector<Ids>{{egg}});
    EXPECT_EQ(game.At(1, 0)->Id() + game.At(1, 1)->Id(), stone + sprout);
    EXPECT_EQ(MapMgr::GetMapObjectEntityListByID(dragon)->size(), 1u);
    EXPECT_EQ(Floating(), std::vector<Ids>{{egg}});
    EXPECT_EQ(ball.node->FindBelow("Icon")->Get<engine::SpriteView>()->GetSprite()->name, std::to_string(egg));
}

TEST(TrophyBall, DeliveredObjectsLieNearbyAndTheRestFloatsInOneBall)
{
    Island game({"..", ".s"});
    ObjectReport report;
    Deliver({egg, castle, egg, egg, sprout}, MapMgr::GetWorldPosByPoint({0, 0}), report);
    report.Send(GameProto::OBJECT_ACT_TYPE_ADD);
    game.Step(1);
    EXPECT_EQ(game.Land(), (Rows{"ee", "es"}));
    EXPECT_EQ(Floating(), (std::vector<Ids>{{castle, sprout}}));
    EXPECT_EQ(game.FloatingAtTheServer(), (std::vector<Ids>{{castle, sprout}}));
}

TEST(TrophyBall, BallsWithTheSameKindOfObjectAreToldApart)
{
    constexpr int32_t gold = MapObject::OBJECT_ID_SPILLING_COIN, special = MapObject::OBJECT_ID_SPECIAL_BALL;
    constexpr auto locked = int32_t(MAP_OBJECT_STATUS::Lock), paid = int32_t(MAP_OBJECT_STATUS::Normal);
    const std::pair<MapObjectGameData, MapObjectGameData> pairs[] = {
        {{.id = gold, .remain_amount = 5}, {.id = gold, .remain_amount = 500}},
        {{.id = special, .status = locked, .shop_id = castle}, {.id = special, .status = locked, .shop_id = boulder}},
        {{.id = special, .status = paid, .shop_id = castle}, {.id = special, .status = locked, .shop_id = castle}},
    };
    for (const auto& [first, second] : pairs) {
        Island game({"..", ".."});
        auto add = [](const MapObjectGameData& inside) {
            return TrophyBallMgr::AddTrophyBallEntity({},
                                                      {.id = TrophyBallMgr::trophyBallID[0], .object_list = {inside}});
        };
        add(first);
        MapObject& tapped = *add(second);
        game.Step(1);
        game.Tap(tapped);
        ASSERT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList()[0].object_list[0], first);
    }
}

TEST(SpecialBall, SellsOneMoreOfTheMergedObjectForGems)
{
    Island game({"....", "s.ss", "...."});
    game.Row<LevelData>(0).windItems = {};  // a gift that flew over the ball would catch the tap
    game.Row<MergeEventData>(stone).specialTriggerRate = 10000;
    for (int32_t id : {stone, boulder}) game.Row<MergeEventData>(id).specialNeedDiamond = 7;
    game.Step(0.3);  // until the view stands still
    game.Drag({0, 1}, {1, 1});
    auto* balls = MapMgr::GetMapObjectEntityListByID(MapObject::OBJECT_ID_SPECIAL_BALL);
    ASSERT_TRUE(balls && balls->size() == 1);
    Point cell = (*balls)[0]->StaticPos();

    // The ball must make the same offer after the map is built again from its saved record.
    game.snapshot.objects.entityList = {DataConvert::GetMapObjectGameData(*(*balls)[0])};
    for (MapGridGameData& record : game.snapshot.map.playerDataList) {
        record.entityId = Point(record.x, record.y) == cell ? MapObject::OBJECT_ID_SPECIAL_BALL : 0;
    }
    game.Build();
    game.Step(1);
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, 10);
    game.Picture("SpecialBall");
    game.Tap(*game.At(cell.x, cell.y));
    game.Picture("BuySpecialUI");
    game.TestGame::Tap("BuySpecialUI/buyBtn");
    EXPECT_EQ(PlayerData::CurrentGem(), 3);
    game.driver->Step(1000, 1);  // a ball that has been paid for does not expire
    // It also opens after an update in which the merge makes no offers any more.
    game.Row<MergeEventData>(stone).specialNeedDiamond = 0;
    game.At(cell.x, cell.y)->node->GetWithin<Speciality>()->Restored();
    game.Tap(*game.At(cell.x, cell.y));
    EXPECT_EQ(game.At(cell.x, cell.y)->Id(), boulder);
}

TEST(LockedChest, OpensForGemsAndStaysOpen)
{
    constexpr int32_t secretChest = 73301;
    Island game({"...", "...", "..."});
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, 40);
    const MapObject& chest = *MapMgr::AddMapObjectOnGrid({1, 1}, secretChest);
    game.Step(1);
    game.Tap(chest);
    game.Picture("LockedChest");
    game.TestGame::Tap("NotEnoughDiamondBuyTreasureChestUI/buyTreasureButton");
    EXPECT_EQ(PlayerData::CurrentGem(), 10);
    game.Picture("PaidChest");
    EXPECT_EQ(game.Text("ClickToCollect/tipText"), L10NMgr::GetText(Words::TapMe));
    ASSERT_EQ(game.Land(), (Rows{"...", ".?.", "..."}));
    game.driver->Drag(OnScreen({1, 1}), OnScreen({1, 2}), 1);
    game.Step(1);
    EXPECT_TRUE(engine::Tweens::IsTweening(chest.EntityNode())) << "the chest's idle animation has stopped";
    ASSERT_EQ(game.Land(), (Rows{".?.", "...", "..."}));
    game.Tap(chest);
    EXPECT_NE(game.Land(), (Rows{".?.", "...", "..."})) << "the tap took nothing out of the chest";
    EXPECT_EQ(PlayerData::CurrentGem(), 10);
}

TEST(TrophyBall, ShowsItsContentsInTurn)
{
    Island game({"..", ".."});
    MapObject& ball = *TrophyBallMgr::AddTrophyBall(Point(0, 0), {egg, sprout});
    auto* icon = ball.node->FindBelow("Icon")->Get<engine::SpriteView>();
    for (int32_t shown : {egg, sprout, egg}) {
        EXPECT_EQ(icon->GetSprite()->name, std::to_string(shown));
        game.Step(3.05);
    }
}

TEST(TrophyBall, HoldsNoFreeObjectsExceptMonsters)
{
    Island game({"..", ".."});
    constexpr int32_t cloud = MapObject::OBJECT_ID_RAIN_CLOUD;
    EXPECT_EQ(TrophyBallMgr::AddTrophyBall(Point(0, 0), {cloud}), nullptr);
    EXPECT_TRUE(TrophyBallMgr::AddTrophyBall(Point(0, 0), {cloud, dragon, egg}));
    EXPECT_EQ(Floating(), (std::vector<Ids>{{dragon, egg}}));
}

TEST(TrophyBall, BallsKeepApartAndTakeTheRecordedPlacesInTurn)
{
    Island game({"..", ".."});
    Vec3 place = MapMgr::GetWorldPosByPoint(Point(1, 1));
    for (int i = 0; i < 6; i++) TrophyBallMgr::AddTrophyBall(place, {egg});
    game.Step(1);
    std::vector<MapObject*> balls = MapMgr::AllTrophyBallList();
    for (const MapObject* one : balls) {
        for (const MapObject* other : balls) {
            float apart = (one->node->Position() - other->node->Position()).XY().Length();
            EXPECT_TRUE(one == other || apart > 1.4f) << apart;
        }
    }

    TrophyBallMgr::RecordBallPos();
    std::vector<Vec3> before, after;
    for (const MapObject* ball : balls) before.push_back(ball->node->Position());
    game.Tap(*balls[2]);
    TrophyBallMgr::AddTrophyBall(place, {egg});
    before.back() = TrophyBallMgr::INIT_POS;  // the new ball does not take a place that is free again
    LocalCache::Init(7);
    FullSave::SaveAllData();
    TrophyBallMgr::InitDataFromCache();
    game.Build();
    game.Step(1);
    for (const MapObject* ball : MapMgr::AllTrophyBallList()) after.push_back(ball->node->Position());
    EXPECT_EQ(after, before);
}

TEST(TrophyBall, OpenedOverTheSeaGivesToTheNearestLand)
{
    Island game({"...", "..."});
    const Vec3 sea = MapMgr::GetWorldPosByPointCenter({9, 1});
    TrophyBallMgr::AddTrophyBall(sea, {egg})->node->Get<TrophyBall>()->OnTrophyBallClick();
    Deliver({stone}, MapMgr::GetWorldPosByPointCenter({-9, 0}));
    EXPECT_EQ(game.Land(), (Rows{"..e", "s.."}));
}

TEST(TrophyBall, StaysWhereItIsDroppedThoughItStillSlidesAwayFromOthers)
{
    Island game({"....", "...."});
    const Vec3 place = MapMgr::GetWorldPosByPoint({1, 1});
    TrophyBallMgr::AddTrophyBall(place, {egg});
    const MapObject& ball = *TrophyBallMgr::AddTrophyBall(place, {stone});
    const Vec3 way(3, 2);
    game.Flick(ball, way);
    EXPECT_LT((ball.node->Position() - place - way).XY().Length(), 0.5f);
}

TEST(TrophyBall, ABuildingSiteKeepsItsProgressAlthoughAnotherBallIsGone)
{
    constexpr int32_t site = 73201, progress = 500;
    Island game({".."});
    TrophyBallMgr::AddTrophyBall(Point(0, 0), {egg});
    TrophyBallMgr::AddTrophyBallEntity({}, {.id = TrophyBallMgr::GetTrophyBallID(site),
                                            .object_list = {{.id = site, .foundation_progress = progress}}});
    LocalCache::Init(7);
    FullSave::SaveAllData();
    GameProto::Camp_data camp;
    *camp.add_floating() = DataConvert::GetMapObjectData(TrophyBallMgr::BaseCampTrophyBallList()[1]);
    TrophyBallMgr::InitDataFromServer(camp);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().at(0).object_list.at(0).foundation_progress, progress);
}

TEST(TrophyBall, AnObjectOnATakenCellMovesToAFreeOne)
{
    Island game({"...", "..."});
    game.snapshot.map.playerDataList[0].entityId = castle;
    game.snapshot.map.playerDataList[2].entityId = egg;  // within the castle
    game.snapshot.objects.entityList = {{.id = castle}, {.id = egg, .x = 1, .y = 0, .status = 1, .shop_id = 7}};
    game.Build();
    game.Step(1);
    Rows after = game.Land();
    EXPECT_EQ(std::count(after[0].begin(), after[0].end(), 'e') + std::count(after[1].begin(), after[1].end(), 'e'), 1);
    EXPECT_EQ(game.At(1, 0)->Id(), castle);
    EXPECT_TRUE(Floating().empty());
}

TEST(TrophyBall, RewardsListEachKindOnce)
{
    Island game({".."});
    GameProto::Map_object_data ball = DataConvert::GetMapObjectData(Ids{7, 5, 7, 9, 5, 7});
    std::vector<std::pair<int32_t, int32_t>> shown;
    for (const ShowObjectData& row : DataConvert::GetShowDataFromTrophyBall(ball))
        shown.emplace_back(row.id, row.count);
    EXPECT_EQ(shown, (std::vector<std::pair<int32_t, int32_t>>{{7, 3}, {5, 2}, {9, 1}}));
}

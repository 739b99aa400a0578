#include <set>

#include "engine/scene/Drawing.h"
#include "game/analytics/ReportedEvents.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/unlock/AreaOffer.h"
#include "game/map/unlock/GuideCommentUICtrl.h"
#include "game/map/unlock/MapUnlockSlider.h"
#include "game/native/DesktopNative.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"

namespace {

// Three cells of locked land, each an area of its own. The first two need dragon power, the last needs spent gems.
struct LockedLand : SmallMap {
    LockedLand() : SmallMap({".###"})
    {
        TableDataMgr::Set(std::make_shared<const Table<MapUnlockData>>());
        Row<MapUnlockData>(101) = {101, MapUnlockDataType::MonsterPowerUnlock, 0, 0, 5, {}, {1, 0}, {1, 0}};
        Row<MapUnlockData>(102) = {102, MapUnlockDataType::MonsterPowerUnlock, 0, 0, 9, {}, {2, 0}, {2, 0}};
        Row<MapUnlockData>(501) = {501, MapUnlockDataType::ConsumeDiamondUnlock, 50, 0, 0, {}, {3, 0}, {3, 0}};
        Build();
    }
};

std::vector<MapUnlockSlider*> Signs()
{
    return engine::Scene::Root()->GetAllWithin<MapUnlockSlider>(Node::Hidden::Skip);
}

MapUnlockSlider& SignOver(Point cell)
{
    auto isThere = [place = MapMgr::GetWorldPosByPointCenter(cell)](const MapUnlockSlider* sign) {
        return sign->node->WorldPosition() == place;
    };
    const auto signs = Signs();
    return **std::ranges::find_if(signs, isThere);
}

}  // namespace

TEST(MapUnlock, OpensAnAreaAsAWhole)
{
    LockedLand game;
    std::vector<int32_t> heard;
    MapMgr::Event_UnLockHighArea().Add([&](int32_t id) { heard.push_back(id); });
    MapMgr::RunUnlock(101, false);
    MapMgr::RunUnlock(101, false);
    EXPECT_EQ(game.Land()[0], "..##") << "the land was not free while its clouds were still vanishing";
    EXPECT_TRUE(game.Cell(1, 0).sealLock);
    for (int i = 0; i < 5; i++) MapMgr::CreateMapObject(50102);
    EXPECT_FALSE(game.Visible("MapUnlockSlider/unlockButton")) << "land that is already open got an unlock button";
    game.Step(4);
    EXPECT_FALSE(game.Cell(1, 0).sealLock);
    EXPECT_FALSE(MapMgr::IsUnlockHighEndArea(101));
    EXPECT_EQ(heard, std::vector<int32_t>{101});
}

TEST(MapUnlock, OpensTheAreaAtTheServerToo)
{
    TestGame game;
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.1);
    MapMgr::OpenBaseCamp();
    while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
    ASSERT_EQ(LandThatDiffersAtTheServer(game.server), "");
    MapMgr::RunUnlock(TableDataMgr::GetAllMapUnlockDatas().front()->id, false);
    game.Step(1);
    EXPECT_EQ(LandThatDiffersAtTheServer(game.server), "");
}

TEST(MapUnlock, ShowsWhatAnAreaStillNeeds)
{
    LockedLand game;
    EXPECT_LT(engine::WorldBounds(*game.driver->Find("MapUnlockSlider")).width, 10)
        << "the sign was too wide in its first frame";
    MapMgr::SetCostDiamondTotal(20);
    EXPECT_EQ(game.Text("MapUnlockSlider/powerProgressText"), "0/5");
    EXPECT_FALSE(game.Visible("MapUnlockSlider/unlockButton"));
    MapMgr::SetCostDiamondTotal(50);
    EXPECT_TRUE(game.Visible("MapUnlockSlider/unlockButton"));
    MapMgr::SetCostDiamondTotal(20);
    EXPECT_FALSE(game.Visible("MapUnlockSlider/unlockButton")) << "gems that were given back still open the land";
}

TEST(MapUnlock, OpensOneAreaAfterTheOtherByTheButtonsOfTheirSigns)
{
    LockedLand game;
    for (int32_t area : {101, 102}) game.Row<MapUnlockData>(area).count = 0;
    for (int island = 1; island <= 2; island++) {
        game.Build();
        for (int32_t x : {1, 2}) {
            SignOver({x, 0}).node->FindBelow("unlockButton")->Get<Button>()->Click();
            game.Step(4);
            EXPECT_EQ(game.Cell(x, 0).Status(), MapGridState::UnlockAndCured) << x << " on island " << island;
        }
    }
}

TEST(MapUnlock, OpensForGemsThatTheServerCountsAsSpent)
{
    LockedLand game;
    for (int32_t needed : {50, 0}) {  // the server counts 0
        game.Row<MapUnlockData>(501).consume = needed;
        MapMgr::SetCostDiamondTotal(50);
        SignOver({3, 0}).node->FindBelow("unlockButton")->Get<Button>()->Click();
        game.Step(0.1);
        EXPECT_EQ(game.Cell(3, 0).Status() == MapGridState::UnlockAndCured, needed == 0) << needed;
    }
}

TEST(MapUnlock, EachOpenedAreaGivesTheNextOneItsSign)
{
    LockedLand game;
    game.Row<MapUnlockData>(103) = {103, MapUnlockDataType::MonsterPowerUnlock, 0, 0, 9, {}, {2, 0}, {2, 0}};
    game.Row<MapUnlockData>(502) = {502, MapUnlockDataType::RechargeUnlock, 0, 0, 9, {}, {3, 0}, {3, 0}};
    game.Build();
    EXPECT_EQ(Signs().size(), 4u);
    MapMgr::UnlockHighEndArea(502);
    game.Step(2);
    EXPECT_EQ(Signs().size(), 4u);
}

TEST(MapUnlock, RisingLandLiesLevelOnTheNextMap)
{
    LockedLand game;
    auto height = [&game] { return game.Cell(1, 0).Vegetation()->node->Position().y; };
    const float level = height();
    MapMgr::RunUnlock(101, false);
    game.Step(0.2);
    EXPECT_LT(height(), level);
    game.Build();
    EXPECT_EQ(height(), level);
}

TEST(MapUnlock, OpensABoughtAreaOnceTheIslandIsBuilt)
{
    LockedLand game;
    MapMgr::ClearMap();
    GlobalVariable::SetGameState(GameState::LevelModel);
    MapMgr::UnlockHighEndArea(501);
    MapMgr::UnlockHighEndArea(102);
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    game.Build();
    game.Step(0.1);
    EXPECT_EQ(game.Land()[0], ".#..");
}

TEST(MapUnlock, ShowsBoughtAreasOnceThePlayerIsBackFromTheShop)
{
    LockedLand game;
    game.Show("ShopUI");
    for (int32_t area : {501, 101}) MapMgr::UnlockHighEndArea(area);
    EXPECT_FALSE(MapMgr::IsUnlockHighEndArea(501)) << "the player can buy the area again";
    game.Step(4);
    EXPECT_TRUE(game.Cell(3, 0).sealLock) << "the clouds vanished behind the shop";
    UIMgr::HideUI(UIDef::ShopUI);
    const engine::Vec3 view = CameraGestureMgr::Instance()->CameraPosition();
    game.Step(0.9);
    EXPECT_EQ(CameraGestureMgr::Instance()->CameraPosition(), view) << "the gifts of a VIP level fell out of view";
    game.Step(8);
    for (int32_t x : {1, 3}) EXPECT_FALSE(game.Cell(x, 0).sealLock) << x;
}

TEST(MapUnlock, ExplainsWhatOpensAnArea)
{
    LockedLand game;
    SignOver({3, 0}).node->FindBelow("unlockTipButton")->Get<Button>()->Click();
    game.Step(1);  // until the server has answered
    MapMgr::SetCostDiamondTotal(20);
    EXPECT_EQ(game.Text("AdvancedAreaUnlockTipUI/sliderText"), "20 / 50");
    EXPECT_FALSE(game.Visible("AdvancedAreaUnlockTipUI/buyButton"));
    game.Tap("AdvancedAreaUnlockTipUI/closeButton");

    game.driver->Tap(game.driver->PlaceOf("MapUnlockSlider/powerProgressText"));
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::MonsterPowerUnlockTipUI));
}

TEST(MapUnlock, PlaysEffectsInTheClouds)
{
    SmallMap game(std::vector<std::string>(15, "##############"));
    std::vector<int32_t> opens;
    for (const MapGrid* cell : MapMgr::MapGrids()) opens.insert(opens.end(), {cell->point.x, cell->point.y});
    TableDataMgr::Set(std::make_shared<const Table<MapUnlockData>>());
    game.Row<MapUnlockData>(101) = {101, MapUnlockDataType::MonsterPowerUnlock, 0, 0, 5, {}, {1, 0}, opens};
    game.Build();
    auto places = [] {
        std::set<std::pair<float, float>> found;
        const engine::Node* pool = VFXMgr::Root()->Find("SealLockForest");
        for (const engine::Node* effect : VFXMgr::Root()->Children()) {
            if (effect == pool || effect->Name() != "SealLockForest" || !effect->IsActive()) continue;
            found.emplace(effect->Position().x, effect->Position().y);
        }
        return found;
    };
    auto before = places();
    EXPECT_EQ(before.size(), 2u) << "there was not one effect for every hundred clouds";
    game.Step(61);
    EXPECT_EQ(places().size(), 2u);
    EXPECT_NE(places(), before);
    MapMgr::RunUnlock(101, false);
    EXPECT_TRUE(places().empty());
}

TEST(MapUnlock, ReportsWhatPlayersOpen)
{
    LockedLand game;
    game.Row<MapUnlockData>(502) = {502, MapUnlockDataType::RechargeUnlock, 0, 0, 0, {}, {2, 0}, {2, 0}};
    game.Row<MapUnlockData>(102).area.clear();
    game.Build();
    size_t before = ReportedEvents::Latest().size();
    MapMgr::RunUnlock(101, false);
    MapMgr::UnlockHighEndArea(502);
    game.Step(2);
    std::vector<std::string> names;
    for (size_t i = before; i < ReportedEvents::Latest().size(); i++) names.push_back(ReportedEvents::Latest()[i].name);
    EXPECT_EQ(names, (std::vector<std::string>{"MAP_UNLOCK", "area2u", "mland_2_unlock", "解锁高端地"}));
}

TEST(MapUnlock, OffersEachHighEndAreaInItsOwnWay)
{
    struct {
        int32_t area;
        bool gems, button, vip;
    } cases[] = {{501, false, true, false}, {502, false, true, true}, {504, true, false, false}};
    TestGame game;
    MapMgr::SetCostDiamondTotal(180);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.area);
        AreaOffer::Open(*TableDataMgr::GetSingleMapUnlockData(c.area));
        game.Step(1);
        EXPECT_EQ(game.Visible("AdvancedAreaUnlockTipUI/sliderText"), c.gems);
        EXPECT_EQ(game.Visible("AdvancedAreaUnlockTipUI/buyButton"), c.button);
        EXPECT_EQ(game.Visible("AdvancedAreaUnlockTipUI/vipExpText"), c.vip);
        game.Picture(engine::Format("area_{0}", c.area));
    }
    // The preview of the land below the clouds moves by itself, but not while the player holds it.
    auto* clouds = game.driver->Find("AdvancedAreaUnlockTipUI/treePreviewSlider")->Get<engine::VeliskSlider>();
    auto moves = [&](double seconds) {
        float before = clouds->Value();
        for (; seconds > 0; seconds -= 0.1) {
            game.Step(0.1);
            if (clouds->Value() != before) return true;
        }
        return false;
    };
    EXPECT_TRUE(moves(0.5));
    engine::Vec2 middle = game.driver->PlaceOf("AdvancedAreaUnlockTipUI/treePreviewSlider");
    game.driver->Hold(middle, middle + engine::Vec2(10, 0));
    EXPECT_FALSE(moves(5));
    game.Picture("area_below_its_clouds");
    game.driver->Release();
    EXPECT_FALSE(moves(2.5));
    EXPECT_TRUE(moves(1));
}

TEST(MapUnlock, DragonsFlyAboveTheCloudsOfLockedLand)
{
    LockedLand game;
    MapObject& dragon = *MapMgr::AddMapObjectOnPosition(Point(2, 0), 50102);
    auto layer = [](const MapObject& object) { return object.node->GetWithin<engine::Drawing>()->SortingLayer(); };
    EXPECT_GT(layer(dragon), layer(*game.Cell(2, 0).sealLock)) << "the player cannot see the dragon";
}

TEST(MapUnlock, RemovesMistOnceOneOfTheAreasBelowItOpens)
{
    LockedLand game;
    game.Row<FogData>(1) = {1, {1, 0}, {101, 102}};
    game.Build();
    EXPECT_TRUE(game.Visible("SealLockSmoke/mist"));
    MapMgr::RunUnlock(102, false);
    game.Step(4);
    EXPECT_FALSE(game.Visible("SealLockSmoke/mist"));
}

TEST(MapUnlock, GivesAPresentForSomeLandAndAsksForARating)
{
    LockedLand game;
    MapUnlockData& area = game.Row<MapUnlockData>(101);
    area.commentReward = {20102, 3};
    size_t balls = MapMgr::AllTrophyBallList().size();
    GuideCommentUICtrl::Open(area);
    game.Step(1);
    game.Picture("GuideCommentUI");
    EXPECT_EQ(game.Text("GuideCommentUI/countText"), "x3");
    game.Tap("GuideCommentUI/recieveButton");
    EXPECT_EQ(MapMgr::AllTrophyBallList().size(), balls + 1);
    game.Step(1);
    game.Tap("guideComentButton");
    EXPECT_EQ(DesktopNative::Get().ratings, 1);
    EXPECT_EQ(ReportedEvents::Latest().back().values.back().second, "101");
}

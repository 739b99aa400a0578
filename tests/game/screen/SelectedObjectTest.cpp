#include <network.pb.h>

#include "engine/core/Text.h"
#include "engine/scene/Area.h"
#include "engine/ui/Label.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/FirstLevelTip.h"
#include "game/purse/PlayerModel.h"
#include "game/screen/selection/ObjectSale.h"
#include "game/screen/selection/SellGoodWindowUI.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t flower = 20101, house = 30101;

// An island below the main screen, and a player who may sell.
struct SelectedObject : testing::Test {
    SmallMap game{{"a.h", "a..", "..."}, {{'a', flower}, {'h', house}}};

    SelectedObject()
    {
        GameProto::Essential_data essential;
        essential.set_level(6);
        essential.set_coin(900);
        PlayerModel::LoadGameDataFromServer(1000, 500, {}, essential, {}, 0);
        game.Row<MapObjectData>(flower).price = 300;
        game.Row<MapObjectData>(house).canSell = 2;
        Sellable(1);
        game.Show("MainUI");
        game.Build();  // replaces the player's own island, which the main screen has opened
        CameraGestureMgr::Instance()->gameCamera->node->SetPosition(MapMgr::GetWorldPosByPointCenter({1, 1}));
    }
    void Sellable(int32_t how) { game.Row<MapObjectData>(flower).canSell = how; }
    void TapCell(Point cell)
    {
        game.driver->Tap(OnScreen(cell));
        game.Step(0.5);
    }
    void Use(const char* button)
    {
        game.Tap(std::string("SelectedObjectArea/") + button);
        game.Step(1);
    }
};

TEST_F(SelectedObject, IsDescribedUntilItIsRemoved)
{
    EXPECT_TRUE(game.Visible("SelectedObjectArea/noTap"));
    TapCell({0, 2});
    EXPECT_EQ(game.Text("SelectedObjectArea/mapObjectNameText"), L10NMgr::GetText(game.At(0, 2)->BasicData().name));
    EXPECT_TRUE(game.Visible("SelectedObjectArea/sellObjectButton"));
    EXPECT_FALSE(game.Visible("SelectedObjectArea/destoryObjectButton"));
    game.Picture("selected_object");
    MapMgr::RemoveMapObjectEntity({0, 2});
    EXPECT_TRUE(game.Visible("SelectedObjectArea/noTap"));
    EXPECT_FALSE(game.Visible("SelectedObjectArea/sellObjectButton"));
}

TEST_F(SelectedObject, HasRoomForAllNamesAndDescriptions)
{
    TapCell({0, 1});  // an object with a button for the handbook, which leaves least room for texts
    auto* name = game.driver->Find("SelectedObjectArea/mapObjectNameText")->Get<engine::Label>();
    auto* level = game.driver->Find("SelectedObjectArea/qualityLevelText")->Get<engine::Label>();
    auto* words = game.driver->Find("SelectedObjectArea/mapObjectDescText")->Get<engine::Label>();
    for (const MapObjectData* row : TableDataMgr::GetAllMapObjectDatas()) {
        if (!row->canSell) continue;
        std::vector<std::string> names = L10NMgr::InAllLanguages(row->name),
                                 descriptions = L10NMgr::InAllLanguages(row->describe);
        for (size_t language = 0; language < names.size(); language++) {
            name->SetText(names[language]);
            level->SetText(Format("LV.{0}", row->level));
            words->SetText(descriptions[language]);
            float nameEnd = name->node->ToWorld(name->node->area->Local().Max()).x;
            float levelBegin = level->node->ToWorld(level->node->area->Local().Min()).x;
            EXPECT_LE(nameEnd, levelBegin);
            for (engine::Label* one : {name, level, words}) {
                EXPECT_EQ(one->Letters().back().source + 1, engine::text::Length(one->Text())) << one->Text();
            }
        }
    }
}

TEST_F(SelectedObject, IsSoldForNoMoreGoldThanThereIsRoomFor)
{
    TapCell({0, 2});
    Use("sellObjectButton");
    EXPECT_EQ(PlayerData::CurrentGold(), 1000);
    TapCell({0, 1});
    Use("sellObjectButton");
    EXPECT_EQ(PlayerData::CurrentGold(), 1000);
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"..h", "...", "..."}));
}

TEST_F(SelectedObject, CannotBeSoldIfItIsTheLastBedOrTheLevelIsTooLow)
{
    game.Row<MapObjectData>(house).objectType = MapObject::SleepBuilding_ObjectType;
    TapCell({2, 2});
    Use("destoryObjectButton");
    EXPECT_EQ(game.At(2, 2)->Id(), house);

    GameProto::Essential_data beginner;
    beginner.set_level(5);
    PlayerModel::LoadGameDataFromServer(1000, 500, {}, beginner, {}, 0);
    TapCell({0, 2});
    EXPECT_EQ(engine::Scene::Root()->FindBelow("sellObjectText")->Get<engine::Label>()->style, "grey");
    Use("sellObjectButton");
    EXPECT_EQ(game.At(0, 2)->Id(), flower);
}

TEST_F(SelectedObject, IsSoldAfterAQuestionIfItIsValuable)
{
    game.Row<MapObjectData>(flower).ensureSale = true;
    TapCell({0, 1});
    Use("sellObjectButton");
    game.Picture("SellGoodWindowUI");
    game.Tap("SellGoodWindowUI/cancelButton");
    game.Step(1);
    EXPECT_TRUE(game.At(0, 1));
    Use("sellObjectButton");
    game.Tap("SellGoodWindowUI/okButton");
    game.Step(1);
    EXPECT_FALSE(game.At(0, 1));
    EXPECT_EQ(PlayerData::CurrentGold(), 1000);
}

TEST_F(SelectedObject, TheTipShowsThePriceEvenIfThereIsNoRoomForAllGold)
{
    for (int y : {2, 1}) {
        ObjectSale::Sell(*game.At(0, y));
        EXPECT_EQ(CommonObjectMgr::FirstLevelTipPool().GetOutPoolList().back()->des->Text(), "+300");
        EXPECT_EQ(PlayerData::CurrentGold(), 1000);
    }
}

TEST_F(SelectedObject, CanBeDestroyedWhileAnotherOneStillShrinks)
{
    Sellable(2);
    for (Point cell : {Point(0, 2), Point(0, 1)}) {
        TapCell(cell);
        game.driver->Tap("SelectedObjectArea/destoryObjectButton");
    }
    game.Step(1);
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"..h", "...", "..."}));
    EXPECT_EQ(PlayerData::CurrentGold(), 900);
}

TEST_F(SelectedObject, TheLastDragonStaysWhileAnotherOneVanishes)
{
    constexpr int32_t dragon = 50102;
    MapObject *first = MapMgr::AddMapObjectOnPosition(Point(1, 1), dragon),
              *last = MapMgr::AddMapObjectOnPosition(Point(1, 1), dragon);
    SellGoodWindowUI::Open(*last);
    game.Step(0.5);
    ObjectSale::Destroy(*first);
    EXPECT_FALSE(ObjectSale::CheckCanRemove(*last));
    game.Tap("SellGoodWindowUI/okButton");
    game.Step(1);
    EXPECT_EQ(MapMgr::GetAllMonster(), MapMgr::ObjectList{last});
}

// A dragon that has just harvested, one asleep and one at work.
TEST_F(SelectedObject, DragonsCanBeSoldAndDestroyedWhateverTheyDo)
{
    constexpr int32_t dragon = 50102, fruit = 20801;
    game.Row<MapObjectData>(house).objectType = MapObject::SleepBuilding_ObjectType;
    game.Row<MonsterAttributesData>(dragon).ap = 6;
    auto hatch = [] { return MapMgr::AddMapObjectOnPosition(Point(1, 1), dragon); };
    MapObject *carrier = hatch(), *sleeper = hatch(), *worker = hatch();
    hatch();
    carrier->harvester.CollectMountingObject(fruit);
    ObjectSale::Sell(*carrier);
    game.Step(1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(fruit), 1)
        << "the fruit that the dragon carried is not on the island";

    sleeper->worker.SetCurrentAP(0);
    sleeper->sleeper.GoTo(*game.At(2, 2));
    sleeper->SwitchStatus(StatusName::EnterHomeAnimation);
    game.Step(2);
    EXPECT_TRUE(game.Visible("SleepSlider/slider"));
    ObjectSale::Sell(*sleeper);
    EXPECT_FALSE(game.Visible("SleepSlider/slider"));

    size_t before = MapMgr::AllBaseCampMonsterDic().Size();
    worker->walk.targetObject = game.At(0, 2);
    worker->SwitchStatus(StatusName::MoveToCollect);
    ObjectSale::Destroy(*worker);
    game.Step(2);
    EXPECT_EQ(MapMgr::AllBaseCampMonsterDic().Size(), before - 1);
}

TEST_F(SelectedObject, ADoubleTapThatClosesAWindowSelectsNothingBehindIt)
{
    engine::Camera& camera = *CameraGestureMgr::Instance()->gameCamera;
    game.Show("DescribeUI");
    engine::Vec2 place = game.driver->PlaceOf("DescribeUI/closeButton");
    camera.node->SetPosition(camera.node->Position() + MapMgr::GetWorldPosByPointCenter({0, 2}) -
                             camera.ScreenToWorld(place));
    game.driver->Tap(place);
    for (bool isSelected : {false, true}) {
        game.Step(isSelected ? 0.5 : 0.1);
        game.driver->Tap(place);
        EXPECT_EQ(game.Visible("SelectedObjectArea/noTap"), !isSelected);
    }
}

TEST_F(SelectedObject, FoldsAwayAndBack)
{
    Use("mapObjectDetailToggle");
    EXPECT_FALSE(game.Visible("SelectedObjectArea/mapObjectDetailContainer"));
    Use("mapObjectDetailToggle");
    EXPECT_TRUE(game.Visible("SelectedObjectArea/mapObjectDetailContainer"));
}

}  // namespace

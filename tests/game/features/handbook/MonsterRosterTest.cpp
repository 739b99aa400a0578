#include <network.pb.h>

#include "game/features/handbook/MonsterHandbookUICtrl.h"
#include "game/features/handbook/MonsterIllustrationMsgModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"

namespace {

using Model = MonsterIllustrationMsgModel;
using SortType = MonsterllustrationItemSortEnum;

struct MonsterRoster : testing::Test {
    SmallMap game{{"......", "......", "......", "......"}};
    std::vector<MapObject*> dragons;

    void Add(int32_t id, int count = 1)
    {
        for (int i = 0; i < count; i++) {
            MapObject* dragon = MapMgr::CreateMapObject(id);
            dragon->node->SetWorldPosition(MapMgr::GetWorldPosByPointCenter({int32_t(dragons.size()) % 6, 1}));
            dragons.push_back(dragon);
            ObjectReport report;
            report.Add(*dragon);
            report.Send(0);
        }
    }
    void Refresh() { Model::InitData(MapMgr::GetAllMonster()); }
    static std::vector<int32_t> Shown()
    {
        std::vector<int32_t> ids;
        for (const auto& monster : Model::CurrentOperatingMonsterList()) ids.push_back(monster->Id());
        return ids;
    }
};

TEST_F(MonsterRoster, SortsByWhatThePlayerChose)
{
    using Ids = std::vector<int32_t>;
    for (int32_t id : {50204, 50103, 50303, 50105}) Add(id);
    Refresh();
    EXPECT_EQ(Shown(), (Ids{50103, 50303, 50204, 50105}))
        << "the list is not sorted by level, and within a level by kind";
    Model::StartSort(SortType::Level, true);
    EXPECT_EQ(Shown(), (Ids{50105, 50204, 50303, 50103}));
    Model::StartSort(SortType::Rarity, true);
    EXPECT_EQ(Shown(), (Ids{50103, 50105, 50303, 50204}));
    Model::GetMonsterTypeData(MonsterType::Harvester, false);
    EXPECT_EQ(Shown(), (Ids{50103, 50105}));
    EXPECT_EQ(Model::AllDragonPower(), 4 + 42);
}

TEST_F(MonsterRoster, GroupsThreeOrFiveThatAreAlike)
{
    Add(50103, 4);
    Add(50203, 2);
    Add(50304, 7);
    Refresh();
    auto group = Model::GetOneMonsterMergeList(*dragons[2]);
    EXPECT_EQ(group, (Model::Monsters{dragons[2], dragons[0], dragons[1]}));
    EXPECT_TRUE(Model::GetOneMonsterMergeList(*dragons[4]).empty());
    EXPECT_EQ(Model::GetOneMonsterMergeList(*dragons[12]).size(), 5u);
    EXPECT_EQ(Model::GetOneMonsterCanMergeIndex(), 6) << "a group of three came before one of five";
    EXPECT_EQ(Model::GetMergeMount(), 11);

    Model::SetShowMerge(true);
    Refresh();
    EXPECT_EQ(Shown().size(), 11u);
    MapMgr::RecycleEntityMapObject(dragons[0]);
    MapMgr::RecycleEntityMapObject(dragons[1]);
    Model::GetAllMonsterData(false);
    EXPECT_EQ(Shown().size(), 7u) << "dragons that have left the island were counted";
}

TEST_F(MonsterRoster, DoesNotOfferToMergeDragonsOfTheHighestLevel)
{
    Add(50110, 5);
    Refresh();
    EXPECT_TRUE(Model::GetOneMonsterMergeList(*dragons[0]).empty());
    EXPECT_EQ(Model::GetOneMonsterCanMergeIndex(), -1);
    EXPECT_EQ(Model::GetMergeMount(), 0);
}

TEST_F(MonsterRoster, MergesDragonsThatAreFarApart)
{
    game.Show("MainUI");
    game.Build();
    Add(50103, 3);
    Add(50204);
    dragons[0]->node->SetWorldPosition({-60, 20});  // out at sea
    dragons[0]->monsterName = "Ruby";
    game.Step(0.5);
    EXPECT_EQ(game.Text("MainUI/monsterButton/badge/count"), "3");
    game.Show("MonsterHandbookUI");
    EXPECT_EQ(game.Text("MonsterHandbookUI/row_0/nameText"), "Ruby");
    game.Tap("MonsterHandbookUI/row_0/mergeButton");
    EXPECT_FALSE(UIMgr::IsOpen("MonsterHandbookUI"));
    game.Step(2);
    const auto* made = MapMgr::GetMapObjectEntityListByID(50104);
    ASSERT_TRUE(made && made->size() == 1);
    EXPECT_EQ(made->front()->monsterName, "Ruby");
    EXPECT_TRUE(MapMgr::GetMapGridData(TrophyBallMgr::ViewCenter())) << "the player sees only the sea";
    EXPECT_EQ(MonstersThatDifferAtTheServer(game.server), "");
    EXPECT_FALSE(game.Visible("MainUI/monsterButton/badge"));
}

TEST_F(MonsterRoster, GivesADragonAName)
{
    Add(50103);
    game.Show("MonsterHandbookUI");
    game.Tap("MonsterHandbookUI/row_0/itemButton");
    game.Tap("MonsterHandbookUI/changeNameButton");
    game.Tap("MonsterHandbookUI/changeNameOKButton");
    EXPECT_TRUE(game.Visible("MonsterHandbookUI/monsterChangeName")) << "an empty name was accepted";
    game.driver->Type("Ruby");
    game.Tap("MonsterHandbookUI/changeNameOKButton");
    EXPECT_FALSE(game.Visible("MonsterHandbookUI/monsterChangeName"));
    EXPECT_EQ(game.Text("MonsterHandbookUI/titleText"), "Ruby");
    EXPECT_EQ(GameAtTheServer(game.server).game_data().monster_list(0).list(0).name(), "Ruby");
    game.driver->Press(engine::Key::Escape);
    game.Step(1);
    EXPECT_FALSE(game.Visible("MonsterHandbookUI/titleText")) << "Escape does not lead back to the list";
    EXPECT_TRUE(UIMgr::IsOpen("MonsterHandbookUI"));
}

TEST_F(MonsterRoster, OpensWithoutTheDialogForNames)
{
    Add(50103);
    game.Show("MonsterHandbookUI");
    game.Tap("MonsterHandbookUI/row_0/itemButton");
    game.Tap("MonsterHandbookUI/changeNameButton");
    UIMgr::HideAllUI();
    game.Show("MonsterHandbookUI");
    EXPECT_FALSE(game.Visible("MonsterHandbookUI/changeName"));
}

TEST_F(MonsterRoster, ShowsOneDragonAloneWhenAskedFor)
{
    Add(50103);
    dragons[0]->monsterName = "Ruby";
    MonsterHandbookUICtrl::Open(int32_t(dragons[0]->monsterOnlyId));
    game.Step(1);
    EXPECT_EQ(game.Text("MonsterHandbookUI/titleText"), "Ruby");
    EXPECT_FALSE(game.Visible("MonsterHandbookUI/objectIllustration"));
    game.Tap("MonsterHandbookUI/okButton");
    EXPECT_FALSE(UIMgr::IsOpen("MonsterHandbookUI"));
    MonsterHandbookUICtrl::Open(int32_t(999));
    game.Step(1);
    EXPECT_FALSE(UIMgr::IsOpen("MonsterHandbookUI")) << "the window opened for a dragon that does not exist";
}

TEST_F(MonsterRoster, MergesSleepingDragonsToo)
{
    constexpr int32_t house = 30101;
    game.snapshot.map.playerDataList[8].entityId = house;
    game.Build();
    MapObject* home = MapMgr::GetMapObjectEntityByID(house);
    ASSERT_TRUE(home);
    Add(50103, 3);
    for (MapObject* dragon : dragons) dragon->sleeper.LieDownAgain(*home);
    game.Show("MonsterHandbookUI");
    game.Tap("MonsterHandbookUI/row_0/mergeButton");
    game.Step(3);
    EXPECT_EQ(MonstersThatDifferAtTheServer(game.server), "");
    const auto* made = MapMgr::GetMapObjectEntityListByID(50104);
    ASSERT_TRUE(made && made->size() == 1);
    EXPECT_TRUE(made->front()->node->IsActive());
    EXPECT_TRUE(home->sleepBuilding.SleeperList().empty());
}

TEST_F(MonsterRoster, LooksWellWithManyDragons)
{
    Add(50103, 3);
    Add(50204, 5);
    for (int32_t id : {50305, 50406, 50608, 50810, 55004}) Add(id);
    game.Show("MonsterHandbookUI");
    game.Picture("MonsterRoster");
    game.Tap("MonsterHandbookUI/filterButton");
    game.Picture("MonsterRosterSort");
    game.Tap("MonsterHandbookUI/tagRarityButton");
    EXPECT_EQ(game.Text("MonsterHandbookUI/filterButtonText"), L10NMgr::GetText(23500004));
    game.Tap("MonsterHandbookUI/filterButton");
    EXPECT_FALSE(game.Visible("MonsterHandbookUI/tagContentGroup"));
    game.Tap("MonsterHandbookUI/filterButton");
    game.Tap("MonsterHandbookUI/tag_5/tagButton");  // this button lies beside the open menu
    EXPECT_EQ(Shown(), (std::vector{50810}));
    game.Tap("MonsterHandbookUI/row_0/itemButton");
    game.Picture("MonsterRosterDetail");
    game.Tap("MonsterHandbookUI/changeNameButton");
    game.Picture("MonsterRosterName");
}

}  // namespace

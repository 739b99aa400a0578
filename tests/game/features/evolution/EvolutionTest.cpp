#include <network.pb.h>

#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/evolution/EvolutionActivityUICtrl.h"
#include "game/features/evolution/EvolutionaryEntrance.h"
#include "game/features/evolution/EvolutionModel.h"
#include "game/features/handbook/MonsterIllustrationMsgModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/boot/Program.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t crystals = DirectModificationDataID::EvolutionaryMaterial;

struct Evolution : testing::Test {
    SmallMap game{{"......", "......", "......", "......"}};

    static void Add(int32_t id, int count)
    {
        for (int i = 0; i < count; i++) {
            MapObject* dragon = MapMgr::CreateMapObject(id);
            dragon->node->SetWorldPosition(MapMgr::GetWorldPosByPointCenter({i, 1}));
            ObjectReport report;
            report.Add(*dragon);
            report.Send(0);
        }
    }
    // The sixth evolution in the list takes two, two and one of these dragons, and 80 crystals.
    static void Prepare()
    {
        Add(50104, 3);
        Add(50304, 2);
        Add(50404, 1);
        BackpackModel::ChangeCount(crystals, 83);
    }
    void Open()
    {
        game.Show("EvolutionUI");
        game.Tap("EvolutionUI/row_5/selectButton");
    }
};

TEST_F(Evolution, TakesThreeKindsAndCrystalsAndGivesOneOfAHigherKind)
{
    Prepare();
    Open();
    EXPECT_EQ(game.Text("EvolutionUI/slot_0/showLevelOrCountText"), "3/2");
    EXPECT_TRUE(EvolutionModel::CanEvolution());
    game.Picture("EvolutionReady");
    game.Tap("EvolutionUI/EnvloveButton");
    game.driver->Tap("EvolutionUI/closeButton");
    EXPECT_TRUE(UIMgr::IsOpen("EvolutionUI")) << "the player can leave the island before the server has answered";
    game.Step(2);
    EXPECT_TRUE(UIMgr::IsOpen("EvolutionGetRewardUI"));
    game.Picture("EvolutionReward");
    game.driver->Press(engine::Key::Escape);
    game.Step(1);
    EXPECT_FALSE(UIMgr::IsOpen("EvolutionGetRewardUI"));
    EXPECT_EQ(BackpackModel::GetCount(crystals), 3);
    EXPECT_EQ(MapMgr::GetMapObjectEntityListByID(50104)->size(), 1u);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_EQ(MonstersThatDifferAtTheServer(game.server), "");
}

TEST_F(Evolution, ChangesNothingWhenTheServerRefuses)
{
    Prepare();
    Open();
    GameProto::Game_common_response no;
    no.set_status(GameProto::GAME_COMMON_STATUS_FAILED);
    game.server.Reply(no);
    game.Tap("EvolutionUI/EnvloveButton");
    game.Step(2);
    EXPECT_FALSE(UIMgr::IsOpen("EvolutionGetRewardUI"));
    EXPECT_EQ(BackpackModel::GetCount(crystals), 83);
    EXPECT_EQ(MapMgr::GetMapObjectEntityListByID(50104)->size(), 3u);
    EXPECT_FALSE(game.Visible("EvolutionUI/parAdvance"));
}

TEST_F(Evolution, ReservesItsDragonsUntilItIsOver)
{
    using Roster = MonsterIllustrationMsgModel;
    Prepare();
    game.Step(0.2);
    Roster::InitData(MapMgr::GetAllMonster());
    GameProto::Game_common_response no;
    no.set_status(GameProto::GAME_COMMON_STATUS_FAILED);
    game.server.Reply(no);
    MapObject& dragon = *MapMgr::GetMapObjectEntityListByID(50104)->front();
    const auto& rows = TableDataMgr::GetAllMonsterEvolveDatas();
    auto row = std::ranges::find_if(rows, [](const auto* one) { return one->material[0] == 50104; });
    ASSERT_NE(row, rows.end());
    ASSERT_TRUE(EvolutionModel::Evolve(NetAPIDef::eCTS_GAMESER_EVOLVE_MONSTER, EvolutionModel::RecipeOf(**row)));
    EXPECT_EQ(Roster::GetMergeMount(), 0);
    EXPECT_FALSE(dragon.isCanBeSelected);
    game.Step(2);
    EXPECT_EQ(Roster::GetMergeMount(), 3) << "the dragons stay out of reach after the server's refusal";
    EXPECT_TRUE(dragon.isCanBeSelected);
}

TEST_F(Evolution, OfAnActivityNeedsItsMaterialToo)
{
    Add(50104, 1);
    EvolutionActivityUICtrl::ShowData() = {
        .biologicalList = {{50104, 1}}, .materailList = {{crystals, 1}}, .tableIndex = 7, .addItem = {50604, 1}};
    game.Show("EvolutionActivityUI");
    EXPECT_FALSE(game.Visible("EvolutionActivityUI/EnvloveButton"));
    game.Picture("EvolutionActivityUI");

    BackpackModel::ChangeCount(crystals, 1);
    int successes = 0;
    EvolutionActivityUICtrl::Event_EvolutionSuccess().Add([&] { successes++; });
    GameProto::Act_activity_data_response yes;
    yes.set_type(GameProto::RECEIVE_ACTIVITY_RESPONSE_SUCCESS);
    game.server.Reply(yes);
    game.Tap("EvolutionActivityUI/EnvloveButton");
    game.Step(2);
    EXPECT_EQ(successes, 1);
}

TEST(EvolutionShrine, OpensOnceThePlayerIsReady)
{
    TestGame game;
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.1);
    game.Show("MainUI");
    while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
    auto* hand = engine::Scene::Root()->FindBelow("evolutionaryHand");
    EXPECT_FALSE(hand->IsActiveInTree());

    constexpr int32_t opensAt = 15;
    while (PlayerData::Level() < opensAt) {
        PlayerData::SetCurrentExp(game.Row<RoleExpData>(PlayerData::Level()).exp);
    }
    UIMgr::HideUI(UIDef::NoviceWelfareUI);
    game.Step(1.5);
    EXPECT_TRUE(hand->IsActiveInTree());
    game.Picture("EvolutionaryEntrance");
    game.Tap("EvolutionaryEntrance");
    EXPECT_FALSE(hand->IsActiveInTree());
    EXPECT_TRUE(UIMgr::IsOpen("EvolutionUI")) << "the window waits for a lesson that is already over";

    UIMgr::HideUI("EvolutionUI");
    TutorialModel::InitTutorialData("");
    for (bool isOpen : {false, true}) {
        engine::Scene::Root()->GetAllWithin<EvolutionaryEntrance>()[0]->Tapped();
        EXPECT_EQ(UIMgr::IsOpen("EvolutionUI"), isOpen) << "the first visit begins the lesson, the second needs none";
    }
}

// The player may have reached the shrine's level in a chapter.
TEST(EvolutionShrine, IsShownWhenThePlayerReturnsWithTheLevelForIt)
{
    TestGame game;
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.1);
    while (PlayerData::Level() < 15) PlayerData::SetCurrentExp(game.Row<RoleExpData>(PlayerData::Level()).exp);
    game.Show("MainUI");
    while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
    game.Step(1.5);
    auto* hand = engine::Scene::Root()->FindBelow("evolutionaryHand");
    Vec2 way = (hand->WorldPosition() - CameraGestureMgr::Instance()->CameraPosition()).XY();
    EXPECT_TRUE(hand->IsActiveInTree());
    EXPECT_LT(way.Length(), 2);
}

// The whole program on the first island, with a connection that can fail.
struct EvolutionAtHome : testing::Test, Program {
    EvolutionAtHome()
    {
        server.emplace(disk.Path("dragons.db"), "Map_Nest@10");
        UntilTheIslandStands();
        driver->Step(1);
        Evolution::Prepare();
        driver->Step(0.5);
    }
    static bool Begin()
    {
        const auto& rows = TableDataMgr::GetAllMonsterEvolveDatas();
        const auto* row = *std::ranges::find_if(rows, [](const auto* one) { return one->material[0] == 50104; });
        return EvolutionModel::Evolve(NetAPIDef::eCTS_GAMESER_EVOLVE_MONSTER, EvolutionModel::RecipeOf(*row));
    }
};

TEST_F(EvolutionAtHome, DragonsThatWereWokenForItCannotMerge)
{
    Evolution::Add(50104, 1);
    const std::vector<MapObject*> dragons = *MapMgr::GetMapObjectEntityListByID(50104);
    for (MapObject* dragon : dragons) {
        dragon->worker.SetCurrentAP(0);
        dragon->sleeper.GoTo(*MapMgr::SleepBuildingList().at(0));
    }
    driver->Step(20);
    ASSERT_EQ(dragons[0]->CurrentStatus(), StatusName::Sleeping);
    losesAnswers = true;
    ASSERT_TRUE(Begin());
    driver->Step(0.7);
    EXPECT_EQ(dragons[0]->CurrentStatus(), StatusName::Sleeping) << "the dragon woke long before the request";
    driver->Step(5);
    MonsterIllustrationMsgModel::InitData(MapMgr::GetAllMonster());
    for (MapObject* dragon : dragons) {
        EXPECT_TRUE(MonsterIllustrationMsgModel::GetOneMonsterMergeList(*dragon).empty());
    }
}

TEST_F(EvolutionAtHome, TheResultArrivesThoughThePlayerLeftBeforeTheAnswer)
{
    ASSERT_TRUE(Begin());
    isSlow = true;
    driver->Step(1);
    ASSERT_NE(DifferenceAtTheServer(*server), "") << "the client knows the answer already";
    UIMgr::HideUI(UIDef::MainUI);
    UIMgr::ShowUI(UIDef::ChapterSelectUI);
    isSlow = false;
    listener->SendUnasked();
    driver->Step(10);
    if (UIMgr::IsOpen(UIDef::ChapterSelectUI)) {
        UIMgr::HideUI(UIDef::ChapterSelectUI);
        UIMgr::ShowUI(UIDef::MainUI);
        driver->Step(3);
    }
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(50104), 1);
    EXPECT_EQ(DifferenceAtTheServer(*server), "");
}

}  // namespace

#include "engine/scene/Template.h"
#include "game/core/GlobalVariable.h"
#include "game/core/SceneObjectPool.h"
#include "game/features/handbook/MapObjectDetail.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureConfig.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/unlock/MapUnlockSlider.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/map/widgets/HPSlider.h"
#include "game/map/widgets/MapObjectTip.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/map/widgets/MonsterBiologicalDetail.h"
#include "game/map/widgets/MonsterTip.h"
#include "game/map/widgets/ObjectWidget.h"
#include "game/map/widgets/PurifyProgressbar.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

// The bars and buttons over objects on the map, and the panels about them.
struct ObjectWidgets : testing::Test {
    static constexpr int32_t flower = 20101, castle = 20118, dragon = 50104, acorn = 74101;
    SmallMap game{{"a..a..", "..a.b.", ".a...c", "......"}, {{'a', flower}, {'b', castle, 2}, {'c', acorn}}};

    ObjectWidgets()
    {
        CameraGestureMgr::Instance()->gameCamera->node->SetPosition(MapMgr::GetWorldPosByPointCenter({3, 1}));
    }
    template <class T>
    static size_t Shown()
    {
        return Scene::Root()->GetAllWithin<T>(Node::Hidden::Skip).size();
    }
    MapObject& Thing() { return *game.At(2, 2); }
    MapObject& Other() { return *game.At(4, 2); }
};

TEST_F(ObjectWidgets, DisappearWhenTheirTimeIsUp)
{
    EXPECT_EQ(MonsterTip::Show(Other(), 0), 4);
    MonsterTip::Show(*game.At(1, 1), 2);
    MapObjectTip::Show("+1", MapMgr::GetWorldPosByPointCenter({3, 3}));
    PurifyProgressbar::Show(game.Cell(1, 0), 3, 4, 10);
    ClickToCollectTip::Show(*game.At(0, 3), L10NMgr::GetText(22900003), SenceTipEnum::TextAndIcon);
    ClickToCollectTip::Show(*game.At(3, 3), "x12", SenceTipEnum::Text);
    MapObject& monster = *MapMgr::CreateMapObject(dragon);
    monster.node->SetPosition(MapMgr::GetWorldPosByPointCenter({4, 0}));
    monster.body.IncreasePurificationPower(&Thing());  // shows the bar over the dragon
    game.Step(0.9);
    game.Picture("Map_widgets");
    EXPECT_EQ(Shown<MonsterTip>(), 2u);
    EXPECT_EQ(Shown<MapObjectTip>(), 1u);

    game.Step(1.6);
    EXPECT_EQ(Shown<MapObjectTip>(), 0u);
    game.Step(2);
    EXPECT_EQ(Shown<MonsterTip>(), 0u);
}

TEST_F(ObjectWidgets, ABubbleWithoutAnObjectStaysUntilThePlayerLeavesTheMap)
{
    const size_t before = Shown<ClickToCollectTip>();
    const Vec3 place = MapMgr::GetWorldPosByPointCenter({3, 3});
    const engine::Ref<ClickToCollectTip> bubble = ClickToCollectTip::Show(place, "x12", SenceTipEnum::Text);
    game.Step(0.5);
    EXPECT_EQ(bubble->node->Position(), place);
    game.Build();
    game.Step(0.1);
    EXPECT_EQ(Shown<ClickToCollectTip>(), before);
}

// Widgets are pooled, and lose their handlers with each return to the pool.
TEST_F(ObjectWidgets, HaveTheirHandlersEachTimeTheyLeaveThePool)
{
    int pressed = 0;
    for (const std::string& name : engine::Templates::Names()) {
        Node* made = engine::Templates::Make(name, Scene::Root(), engine::Templates::Shown::No);
        bool isPooled = made->Get<ObjectWidget>() || made->Get<MapUnlockSlider>();
        made->Destroy();
        if (!isPooled) continue;
        SceneObjectPool pool(name);
        for (int life = 1; life <= 3; life++) {
            Node* widget = pool.GetInstanceActiveFalse();
            for (const Button* button : widget->GetAllWithin<Button>()) {
                EXPECT_FALSE(button->click.Empty()) << name << "/" << button->node->Name() << " in life " << life;
                pressed++;
            }
            pool.RecycleInstance(widget);
        }
    }
    EXPECT_GE(pressed, 12);
}

TEST_F(ObjectWidgets, DivideHitPointsIntoRoundParts)
{
    const std::pair<int64_t, int> parts[] = {{5, 1},       {10, 1},      {100, 10},       {101, 2},    {150, 2},
                                             {1000, 10},   {1001, 2},    {100000, 10},    {100001, 6}, {150000, 8},
                                             {200000, 10}, {200001, 10}, {5000000000, 10}};
    for (auto [total, count] : parts) EXPECT_EQ(HPSlider::GetLineCount(total), count) << total;
}

TEST_F(ObjectWidgets, DescribeTheSelectedObjectInChapters)
{
    GlobalVariable::SetGameState(GameState::LevelModel);
    game.Row<MapObjectData>(flower).canSell = 1;
    game.Row<MapObjectData>(castle).canSell = 2;
    auto* detail = game.Show("MapObjectDetail")->Get<MapObjectDetail>();
    EXPECT_TRUE(game.Visible("noObject"));

    detail->ShowItemDetailInformation(&Other());
    EXPECT_FALSE(game.Visible("destroyButton"));
    detail->ShowItemDetailInformation(&Thing());
    EXPECT_EQ(game.Text("objectName"), L10NMgr::GetText(10201011));
    game.Picture("MapObjectDetail");

    game.driver->Tap("MapObjectDetail/backButton");
    game.driver->Tap("MapObjectDetail/backButton");  // ignored, because the panel is still folding
    game.Step(1);
    EXPECT_FALSE(game.Visible("MapObjectDetail/content"));
    game.Tap("MapObjectDetail/backButton");
    EXPECT_TRUE(game.Visible("MapObjectDetail/content"));

    game.Tap("MapObjectDetail/destroyButton");
    EXPECT_EQ(game.At(2, 2), nullptr);
    EXPECT_TRUE(game.Visible("noObject"));
}

TEST_F(ObjectWidgets, ShowAMonsterByItsName)
{
    MapObject& monster = *MapMgr::CreateMapObject(dragon);
    auto* detail = game.Show("MonsterBiologicalDetail")->Get<MonsterBiologicalDetail>();
    int renames = 0;
    detail->Event_OnChangeNameButtonClick.Add([&] { renames++; });
    detail->Init(monster);
    game.Step(0.5);
    EXPECT_EQ(game.Text("titleText"), L10NMgr::GetText(10501041));
    monster.monsterName = "Ruby";
    detail->InitName(monster);
    EXPECT_EQ(game.Text("titleText"), "Ruby");
    game.Picture("MonsterBiologicalDetail");
    game.Tap("changeNameButton");
    EXPECT_EQ(renames, 1);
    game.Tap("okButton");
    EXPECT_FALSE(game.Visible("titleText"));
}

TEST_F(ObjectWidgets, MaskTheMapOnlyWhileAnOwnerNeedsIt)
{
    const Node* mask = Scene::Root()->FindBelow("fullSceneMask");
    Owner closing;
    {
        Owner destroyed;
        MapSceneMgr::ShowFullSceneMask(&destroyed);
        MapSceneMgr::ShowFullSceneMask(&closing);
        MapSceneMgr::CloseFullSceneMask(&closing);
        game.Step(0.1);
        EXPECT_TRUE(mask->IsActiveInTree());
    }
    game.Step(0.1);
    EXPECT_FALSE(mask->IsActiveInTree());
}

TEST_F(ObjectWidgets, TuneTheCamera)
{
    game.Show("CameraGestureConfig");
    game.Picture("CameraGestureConfig");
    CameraGestureMgr& camera = *CameraGestureMgr::Instance();
    std::vector<VeliskSlider*> sliders = Scene::Root()->FindBelow("CameraGestureConfig")->GetAllWithin<VeliskSlider>();
    sliders[0]->SetValue(2 / 11.f);  // the value 3 in the range from 1 to 12
    EXPECT_FLOAT_EQ(camera.minOrthographicSize, 3);
    EXPECT_FLOAT_EQ(camera.maxOrthographicSize, 5);
    EXPECT_FLOAT_EQ(camera.minOrthographicSizeLimit, 2.5f);
    sliders[2]->SetValue(0.5f);
    EXPECT_FLOAT_EQ(camera.pinchSpeed, 1);
}

}  // namespace

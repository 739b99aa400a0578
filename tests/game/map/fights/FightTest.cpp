#include "game/boot/LoadGameDataMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/fights/BulletData.h"
#include "game/map/fights/Fight.h"
#include "game/map/fights/Restraint.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/TapResponse.h"
#include "game/map/records/DataConvert.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/SharedLooks.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t brambles = 71301, bush = 20101, ghost = 61101, dragon = 50102;

// Brambles and ghosts have 30 hit points and leave two bushes. A shot of a dragon takes 10 hit points.
struct Battle : SmallMap {
    explicit Battle(std::vector<std::string> rows, GameState mode = GameState::MainSceneMode)
        : SmallMap(std::move(rows), {{'x', brambles}, {'b', bush}})
    {
        for (int32_t id : {brambles, ghost}) {
            auto& row = Row<DestructEventData>(id);
            row = {.id = id, .hp = 30, .outputCount = {2, 2}};
            row.outputItems.defaultLoot = {1, bush, 0};
        }
        Row<MonsterAttributesData>(dragon).bulletDamage = 10;
        MapMgr::ClearMap();
        GlobalVariable::SetGameState(mode);
        Build();
    }
    MapObject& Add(int32_t id, Point place) { return *MapMgr::AddMapObjectOnPosition(place, id); }
};

}  // namespace

TEST(Fight, DragonsDestroyEvilPlantsByThemselvesAndFindWhatTheyHid)
{
    Battle game({".....", ".....", "..x..", "....."});
    MapObject &plant = *game.At(2, 1), &fighter = game.Add(dragon, {4, 3});
    ASSERT_TRUE(game.Until([&] { return plant.CurrentItemStatus() == ItemStatus::AttackTarget; }));
    ASSERT_TRUE(game.Until([&] { return plant.body.CurrentHP() == 20; }));
    EXPECT_EQ(plant.CurrentItemStatus(), ItemStatus::BeAttacking);
    EXPECT_TRUE(game.Visible("HPSlider/slider"));
    EXPECT_LE(fighter.walk.CalculateDistance(), 3.01f);

    // A dragon that the player selects stops after its shot. The bar over the plant disappears with the last attacker.
    fighter.SetSelected(true);
    ASSERT_TRUE(game.Until([&] { return fighter.CurrentStatus() == StatusName::Select; }));
    game.Step(1);
    EXPECT_EQ(plant.CurrentItemStatus(), ItemStatus::None);
    EXPECT_FALSE(game.Visible("HPSlider/slider"));

    fighter.SetSelected(false);
    ASSERT_TRUE(game.Until([&] { return !game.At(2, 1) || game.At(2, 1)->Id() != brambles; }));
    EXPECT_EQ(fighter.CurrentStatus(), StatusName::Idle);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(bush), 2);
    EXPECT_TRUE(MapMgr::MonsterAttackList().empty());
}

TEST(Fight, GoesOnAfterAFingerHasPulledAtTheDragon)
{
    Battle game({".....", ".....", "..x..", "....."});
    const MapObject& fighter = game.Add(dragon, {4, 3});
    ASSERT_TRUE(game.Until([&] { return fighter.CurrentStatus() == StatusName::AttackFront; }));
    const engine::Vec3 picture(engine::WorldBounds(*fighter.EntityNode()).Middle());
    const engine::Vec2 finger = CameraGestureMgr::Instance()->gameCamera->WorldToScreen(picture);
    game.driver->Drag(finger, finger + engine::Vec2(100, 0), 2);
    EXPECT_TRUE(game.Until([] { return MapMgr::MonsterAttackList().empty(); }));
}

TEST(Fight, ADestroyedObjectLeavesThingsBesideOthersOfTheirKind)
{
    Battle game({"x......", ".......", "......b"});
    game.At(0, 2)->body.DeductionHP(100);
    EXPECT_FALSE(game.At(0, 2));
    EXPECT_TRUE(game.At(5, 0) && game.At(4, 0));
}

TEST(Fight, LootWithoutRoomGoesIntoOneBall)
{
    Battle game({"bb", "xb"});
    game.At(0, 0)->body.DeductionHP(100);
    EXPECT_FALSE(game.At(0, 0));
    ASSERT_EQ(MapMgr::GetBothMapObjectEntityByObjectType().size(), 1u);
    EXPECT_EQ(DataConvert::GetMapObjectGameData(*MapMgr::GetBothMapObjectEntityByObjectType()[0]).id / 100,
              MapObject::OBJECT_TYPE_TROPHY_BALL);
}

TEST(Fight, EvilMonstersSpoilLivingLandTogether)
{
    Battle game({".d", "dd"}, GameState::LevelModel);
    EnemyData& row = game.Row<EnemyData>(ghost);
    row.breakEventRate = 0;
    row.polluteTime = 4;
    row.moveSpeed = 3;
    MapObject &first = game.Add(ghost, {0, 0}), &second = game.Add(ghost, {1, 1});
    MapObject& ground = *game.Cell(0, 1).Vegetation();
    second.isTimeStill = true;
    ASSERT_TRUE(game.Until([&] { return first.CurrentStatus() == StatusName::Polluting; }))
        << "the ghost did not begin by itself";
    second.isTimeStill = false;
    second.SpecifiedTargetObject(&ground);
    ASSERT_TRUE(game.Until([&] { return ground.polluteTarget.Progress() > 0.7f; }));
    EXPECT_EQ(second.CurrentStatus(), StatusName::Polluting);
    EXPECT_TRUE(game.Visible("PolluteSlider/slider"));
    EXPECT_EQ(game.Cell(0, 1).Status(), MapGridState::UnlockAndCured);

    ASSERT_TRUE(game.Until([&] { return game.Cell(0, 1).Status() == MapGridState::UnlockButDead; }));
    EXPECT_EQ(first.CurrentStatus(), StatusName::Idle);
    EXPECT_EQ(second.CurrentStatus(), StatusName::Idle);
    game.Step(0.1);
    EXPECT_FALSE(game.Visible("PolluteSlider/slider"));
}

TEST(Fight, EvilMonstersDieSlowlyAndShootNoMore)
{
    Battle game({".....", ".....", "....."}, GameState::LevelModel);
    game.Row<MapObjectData>(dragon).destructType = int32_t(DestructType::DestroyedByEnemy);
    MapObject &enemy = game.Add(ghost, {0, 0}), &fighter = game.Add(dragon, {4, 2});
    fighter.isTimeStill = true;
    int hits = 0;
    fighter.body.Event_BeAttacked().Add([&](MapObject*, const BulletData&) { hits++; });
    enemy.SpecifiedTargetObject(&fighter);
    ASSERT_TRUE(game.Until([&] { return enemy.CurrentStatus() == StatusName::AttackAnimation; }));
    enemy.body.DeductionHP(30);
    EXPECT_EQ(enemy.CurrentStatus(), StatusName::DeadAnimationStatus);
    game.Step(0.8);
    EXPECT_EQ(MapMgr::ZombieList().size(), 1u);
    game.Step(0.4);
    EXPECT_TRUE(MapMgr::ZombieList().empty());
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(bush), 2);
    EXPECT_EQ(hits, 0);
}

TEST(Fight, ADoubleTapSendsADragonInHaste)
{
    Battle game({"x.........", "..........", ".........."});
    MapObject& fighter = game.Add(dragon, {9, 2});
    TapResponse::DoubleClick(*game.At(0, 2));
    EXPECT_EQ(fighter.CurrentStatus(), StatusName::MoveToAttack);
    EXPECT_TRUE(game.Visible("DoubleClicSight"));
    float before = fighter.walk.CalculateDistance();
    game.Step(1);
    float speed = game.Row<MonsterAttributesData>(dragon).moveSpeed;
    EXPECT_NEAR(before - fighter.walk.CalculateDistance(), 5 * speed, 0.3f);
}

TEST(Fight, ARaidOrWarSetsTheRulesForItsFighters)
{
    struct Duel : Fight {
        bool IsFighting() const override { return isFighting; }
        bool Walks() const override { return walks; }
        bool FiresEveryShot() const override { return firesEveryShot; }
        FightingCamp GetMonsterFightingCamp(const MapObject&) const override { return FightingCamp::EnemyCamp; }
        Bonus GetAttackIncrease(const MapObject&) const override { return {0.5f, 3}; }
        void Idle(MapObject&) override { idle++; }
        void Collected(MapObject&, MapObject&) override {}
        void Died(MapObject& fighter) override { dead = &fighter; }
        bool isFighting = false, walks = false, firesEveryShot = false;
        int idle = 0;
        MapObject* dead = nullptr;
    } duel;
    Battle game({"x.....", "......", "......"});
    game.Row<MonsterAttributesData>(dragon).bulletCount = 1;
    game.Row<MonsterAttributesData>(dragon).spineShootTime = 0.01f;  // less than a frame
    MapObject &left = game.Add(dragon, {0, 0}), &right = game.Add(dragon, {5, 2});
    left.fight = right.fight = &duel;
    engine::Vec3 place = left.node->WorldPosition();
    game.Step(6);
    EXPECT_GT(duel.idle, 300) << "the fight was not asked in each frame what the idle dragons do";
    left.SpecifiedTargetObject(&right);
    game.Step(0.1);
    EXPECT_EQ(left.CurrentStatus(), StatusName::Idle) << "the dragon attacked before the fight began";

    duel.isFighting = true;
    int64_t whole = right.body.CurrentHP();
    left.SpecifiedTargetObject(&right);
    game.Step(6);
    EXPECT_EQ(right.body.CurrentHP(), whole) << "the dragon fired though its time to shoot was over";
    duel.firesEveryShot = true;
    ASSERT_TRUE(game.Until([&] { return right.body.CurrentHP() < whole; }));
    EXPECT_EQ(whole - right.body.CurrentHP(), 18) << "the damage was not 10, half of that, and 3 for the shot";
    EXPECT_EQ(left.node->WorldPosition(), place);
    EXPECT_TRUE(game.Visible("HPSlider/slider"));

    right.body.DeductionHP(whole);
    game.Step(1.2);
    EXPECT_EQ(duel.dead, &right);
    EXPECT_EQ(MapMgr::ActiveMonsterList().size(), 2u) << "the dead dragon was removed, which is left to the fight";
    MapMgr::RecycleEntityMapObject(&right);
    EXPECT_EQ(right.fight, nullptr);
}

TEST(Fight, TheServerHearsHowItEndedOnTheIsland)
{
    TestGame game;
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.1);
    MapMgr::OpenBaseCamp();
    while (MapMgr::IsMapInitialzeLoading()) game.Step(1 / 30.0);
    MapObject* plant = MapMgr::GetMapGridData(14, 6)->entity.Get();
    ASSERT_TRUE(plant && plant->GetDestructType() == DestructType::DestroyedByAlly);
    std::vector<UpdateTerrainInfo> cured;
    for (Point cell : plant->StaticPos().Surrounded()) cured.push_back({.point = cell});
    cured.push_back({.point = plant->StaticPos()});
    for (UpdateTerrainInfo& change : cured) {
        change.state = MapGridState::UnlockAndCured;
        MapMgr::GetMapGridData(change.point)->SetStatus(change.state);
    }
    MapMgr::SendGridStatusChange(UpdateTerrainEventType::AllChange, cured);
    for (Point place : {Point(11, 5), Point(16, 8)}) {
        DataConvert::AddMonsterToServer(*MapMgr::AddMapObjectOnPosition(place, dragon));
    }

    engine::Ref<MapObject> standing = plant;
    for (int i = 0; i < 600 && plant->body.CurrentHP() > 40; i++) game.Step(0.1);
    CameraGestureMgr::Instance()->MoveCameraInstant(plant->node->WorldPosition());
    game.Picture("Fight");
    for (int i = 0; i < 600 && standing; i++) game.Step(0.1);
    EXPECT_FALSE(standing);
    game.Step(1);
    MapMgr::AllEntityTimerPause();
    game.Step(0.2);
    EXPECT_EQ(DifferenceAtTheServer(game.server), "");
}

TEST(Fight, EachKindOfDragonBeatsOneOther)
{
    TestGame game;
    using enum MonsterType;
    auto fighter = [&game](MonsterType type) {
        int32_t id = 900 + int32_t(type);
        game.Row<BossAttributesData>(id).type = int32_t(type);
        return id;
    };
    for (auto [winner, loser] :
         {std::pair{Normal, Defender}, std::pair{Defender, Attacker}, std::pair{Attacker, Harvester},
          std::pair{Harvester, Builder}, std::pair{Builder, Normal}}) {
        int32_t strong = fighter(winner), weak = fighter(loser);
        EXPECT_EQ(Restraint::GetRestraintRelationship(strong, weak), RestraintRelationship::Restraint);
        EXPECT_EQ(Restraint::GetRestraintRelationship(weak, strong), RestraintRelationship::Berestraint);
        EXPECT_EQ(Restraint::GetRestraintRelationship(strong, strong), RestraintRelationship::None);
        EXPECT_EQ(Restraint::GetRestraintRelationship(9999, strong), RestraintRelationship::None);
    }
}

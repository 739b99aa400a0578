#include "game/features/squads/SquadFight.h"

#include "game/map/entities/MapObject.h"
#include "game/map/fights/BulletData.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "tests/game/map/SmallMap.h"

using enum FightingCamp;

namespace {

constexpr int32_t dragon = 50102, rival = 50304;

// A field for dragons that have 100 hit points and deal 10 with each hit.
struct Field : SmallMap {
    Field() : SmallMap({"..........", "..........", "..........", ".........."})
    {
        for (int32_t id : {dragon, rival}) {
            auto& row = Row<MonsterAttributesData>(id);
            row.bloodVolume = 100;
            row.bulletDamage = 10;
            row.type = 1;
        }
    }
    MapObject& Add(SquadFight& fight, FightingCamp camp, Point place)
    {
        MapObject& fighter = *MapMgr::AddMapObjectOnPosition(place, camp == PlayerCamp ? dragon : rival);
        fight.Join(fighter, camp);
        fight.Enter(fighter);
        return fighter;
    }
};

int64_t Hurt(const SquadFight& fight, FightingCamp camp)
{
    int64_t all = 0;
    for (const auto& member : fight.SquadOf(camp)) all += member.hurt;
    return all;
}

}  // namespace

TEST(SquadFight, TwoLinesFightUntilOneHasNobodyLeft)
{
    for (SquadFight::Rules rules : {SquadFight::Rules{}, {SquadFight::Target::First, false, 0.2f, 0.6f}}) {
        SCOPED_TRACE(rules.walks ? "a raid" : "a war");
        SquadFight fight(rules);
        Field game;
        std::vector<FightingCamp> ends;
        fight.Event_OnEndOfFighting.Add([&](FightingCamp winner) { ends.push_back(winner); });
        fight.SetSideBonuses(PlayerCamp, {.handbook = 0.5f, .attack = 20, .life = 30});
        std::vector<engine::Ref<MapObject>> ours, theirs;
        for (int32_t i = 0; i < 4; i++) ours.push_back(&game.Add(fight, PlayerCamp, {0, i}));
        for (int32_t i = 0; i < 3; i++) theirs.push_back(&game.Add(fight, EnemyCamp, {9, i}));
        EXPECT_EQ(ours[0]->body.MaxHP(), 180);
        EXPECT_EQ(theirs[0]->body.MaxHP(), 100);
        engine::Vec3 place = ours[0]->node->WorldPosition();
        game.Step(2);
        EXPECT_EQ(Hurt(fight, PlayerCamp) + Hurt(fight, EnemyCamp), 0) << "the dragons fought before the beginning";

        fight.StartFighting();
        ASSERT_TRUE(game.Until([&] { return !ends.empty(); }));
        EXPECT_EQ(ends, std::vector{PlayerCamp});
        EXPECT_EQ(fight.Living(EnemyCamp), 0);
        EXPECT_EQ(place == ours[0]->node->WorldPosition(), !rules.walks);
        EXPECT_GE(Hurt(fight, PlayerCamp), 300);
        int64_t lost = 0;
        for (auto& one : ours) lost += one->body.MaxHP() - one->body.CurrentHP();
        EXPECT_GE(Hurt(fight, EnemyCamp), lost);

        // Shots that are still in the air hit without harm, and the end of the fight is reported once.
        const BulletData late(*theirs[0], *ours[0], *TableDataMgr::Get<BulletInfoData>().All().front());
        const int64_t before = Hurt(fight, EnemyCamp);
        ours[0]->body.Destruct(late);
        EXPECT_EQ(Hurt(fight, EnemyCamp), before + late.TotalDamage());
        game.Step(3);
        EXPECT_EQ(ends.size(), 1u);
        for (auto& one : ours) lost -= one->body.MaxHP() - one->body.CurrentHP();
        EXPECT_EQ(lost, 0);
        fight.Clear();
        EXPECT_EQ(ours[0]->fight, nullptr);
    }
}

TEST(SquadFight, ASideWithWaitingDragonsHasNotLost)
{
    SquadFight fight({});
    Field game;
    FightingCamp winner = None;
    fight.Event_OnEndOfFighting.Add([&](FightingCamp camp) { winner = camp; });
    MapObject &first = game.Add(fight, PlayerCamp, {0, 0}), &enemy = game.Add(fight, EnemyCamp, {4, 0});
    MapObject& waiting = *MapMgr::AddMapObjectOnPosition(Point(0, 3), dragon);
    fight.Join(waiting, PlayerCamp);
    fight.StartFighting();
    first.body.DeductionHP(1000);
    game.Step(2);
    EXPECT_EQ(winner, None);
    EXPECT_EQ(waiting.CurrentStatus(), StatusName::Idle);

    fight.Enter(waiting);
    ASSERT_TRUE(game.Until([&] { return enemy.body.CurrentHP() < 100; }))
        << "the waiting dragon did not join the fight";
    waiting.body.DeductionHP(1000);
    game.Step(0.7);
    EXPECT_EQ(winner, EnemyCamp) << "the fight went on after the last dragon had fallen";
    EXPECT_FALSE(fight.IsFighting());
}

TEST(SquadFight, IsWonAtOnceAgainstAnEmptySide)
{
    SquadFight fight({});
    Field game;
    FightingCamp winner = None;
    fight.Event_OnEndOfFighting.Add([&](FightingCamp camp) { winner = camp; });
    game.Add(fight, PlayerCamp, {0, 0});
    fight.StartFighting();
    EXPECT_EQ(winner, PlayerCamp);
}

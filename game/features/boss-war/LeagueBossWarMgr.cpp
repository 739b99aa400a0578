#include "game/features/boss-war/LeagueBossWarMgr.h"

#include "game/core/Debug.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/squads/HurtInformationModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/RaidRules.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/MapObjectRows.h"

COMPONENT(LeagueBossWarMgr)

using enum FightingCamp;

namespace {

// The fighters attack from where they stand, each the first opponent who still lives.
struct LeagueBossWarFightingMgr : SquadFight {
    LeagueBossWarFightingMgr()
        : SquadFight({.target = Target::First, .walks = false, .shortestPause = 0.2f, .longestPause = 0.6f})
    {
    }
    bool FiresEveryShot() const override { return LeagueWarModel::Type() == BattleType::LegueBoss; }
};

struct State : Owner {
    LeagueBossWarFightingMgr fight;
    Ref<LeagueBossWarMgr> field;
};
PerGame<State> S;

MapObject* Build(int32_t id, FightingCamp camp)
{
    MapObject* made = MapMgr::GetInstanceById(id);
    if (!made) return nullptr;
    made->ResetMemberVariables();
    S().fight.Join(*made, camp);
    if (camp == EnemyCamp) {
        made->body.Event_SelfDeadBeforAnimation().Add(&S(), [](MapObject*) { Debug::Log("地方死亡"); });
    }
    made->node->SetActive(false);
    return made;
}

MapObject* BuildOneMapObject(int32_t id, FightingCamp camp, const Node* place)
{
    MapObject* made = Build(id, camp);
    if (!made) return nullptr;
    Vec3 at = place->WorldPosition();
    made->node->SetWorldPosition({at.x, at.y, at.y / 100});         // fighters further down are drawn in front
    made->node->SetScale({camp == PlayerCamp ? -1.f : 1.f, 1, 1});  // all pictures look to the left
    return made;
}

void BuildLineUp(const LineUp& lineUp, FightingCamp camp, const std::vector<Node*>& places)
{
    auto place = places.begin();
    for (const LineUpDragon& dragon : lineUp) {
        if (!dragon || !dragon->objectdata) continue;
        MapObject* made = BuildOneMapObject(dragon->objectdata->id, camp, *place++);
        if (!made) continue;
        dragon->SetIsDie(false);
        dragon->monsterObject = made;
        made->body.Event_SelfDeadBeforAnimation().Add(&S(), [dragon](MapObject*) { dragon->SetIsDie(true); });
    }
}

std::vector<Ref<MapObject>> Fighters(FightingCamp camp)
{
    std::vector<Ref<MapObject>> all;
    for (const auto& member : S().fight.SquadOf(camp)) all.push_back(member.fighter);
    return all;
}

void Darken(Node* mask, bool on)
{
    mask->SetActive(on);
    if (on) Tweens::To(mask->Get<SpriteView>(), Tint, Color(0, 0, 0, 0.5f), 1).From(Color(0, 0, 0, 0));
}

Routine PlayMonsterReadyFinghtAnimation(Node* mask)
{
    constexpr double oneAfterAnother = 0.02, pause = 0.2;
    for (FightingCamp camp : {EnemyCamp, PlayerCamp}) {
        for (const Ref<MapObject>& fighter : Fighters(camp)) {
            fighter->node->SetActive(true);
            fighter->SwitchStatus(StatusName::FreezeStatus);
            AnimMgr::PlayEnterWarAnimation(*fighter, {});
            co_await Seconds(oneAfterAnother);
        }
    }
    co_await Seconds(pause);
    for (FightingCamp camp : {EnemyCamp, PlayerCamp}) {
        for (const Ref<MapObject>& fighter : Fighters(camp)) {
            fighter->SwitchStatus(StatusName::Idle);
            S().fight.Enter(*fighter);
        }
    }
    if (S().fight.Living(EnemyCamp) > 0) Darken(mask, true);
    S().fight.StartFighting();
}

}  // namespace

void LeagueBossWarMgr::Created() { S().field = this; }

void LeagueBossWarMgr::Update()
{
    for (FightingCamp camp : {PlayerCamp, EnemyCamp}) {
        for (const Ref<MapObject>& fighter : Fighters(camp)) {
            if (fighter && fighter->node->IsActive()) fighter->Step();
        }
    }
    LeagueWarModel::Update();
}

void LeagueBossWarMgr::Init(const LineUp& player)
{
    S().fight.SetSideBonuses(PlayerCamp, LineUpPower::OwnBonuses());
    S().fight.SetSideBonuses(EnemyCamp, {});
    BuildLineUp(player, PlayerCamp, S().field->playerPostionList);
}

void LeagueBossWarMgr::AddEnemies(const LineUp& enemy, const SquadFight::SideBonuses& bonuses)
{
    S().fight.SetSideBonuses(EnemyCamp, bonuses);
    BuildLineUp(enemy, EnemyCamp, S().field->enemyPostionList);
}

MapObject* LeagueBossWarMgr::BuildBossMapObject(const BossAttributesData& boss, int64_t remainLife, int64_t totalLife)
{
    MapObject* made = Build(boss.bossId, EnemyCamp);
    if (!made) return nullptr;
    made->fighter.InitializeBossAttackData(boss);
    made->body.SetHP(totalLife);
    made->body.DeductionHP(totalLife - remainLife);
    Node* holder = S().field->bossParent;
    const Node* place = S().field->enemyPostionList.back();  // the last place is the boss's
    holder->SetPosition({place->Position().x, boss.pos, 0});
    holder->SetScale(boss.scale);
    made->node->SetParent(holder, Node::Keep::Local);
    made->node->SetPosition({});
    made->node->SetScale(1);
    return made;
}

void LeagueBossWarMgr::Finghting() { S().Run(PlayMonsterReadyFinghtAnimation(S().field->leagueWarMask)); }

void LeagueBossWarMgr::ClearMonsterInstance()
{
    State& s = S();
    s.CancelAll();  // stops the routine that brings the fighters in
    HurtInformationModel::GetHurtInformation(s.fight);
    if (s.field) Darken(s.field->leagueWarMask, false);
    std::vector<Ref<MapObject>> all = Fighters(PlayerCamp);
    for (const Ref<MapObject>& enemy : Fighters(EnemyCamp)) all.push_back(enemy);
    s.fight.Clear();
    for (const Ref<MapObject>& fighter : all) {
        if (fighter) MapMgr::RecyleEntityMapObjectToPool(fighter.Get());
    }
}

SquadFight& LeagueBossWarMgr::Fight() { return S().fight; }

// Only fallen dragons cost stars. Empty places of the line-up count as living dragons.
int32_t LeagueBossWarMgr::StarMount(FightingCamp winner)
{
    if (winner != PlayerCamp) return 0;
    auto fallen = int32_t(S().fight.SquadOf(PlayerCamp).size()) - S().fight.Living(PlayerCamp);
    return RaidRules::GetStar(RaidRules::ScoreOfLiving(squadSize - fallen));
}

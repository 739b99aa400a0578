#include "game/map/entities/MonsterWork.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/fights/Fight.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapRules.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/Words.h"

using enum BehaviourOfObjects;

namespace {

struct Job {
    BehaviourOfObjects work;
    StatusName begins = StatusName::Idle;  // the state in which a monster sets out for this work
    int32_t orderText = 0;                 // text id of the player's order; 0 for work that he cannot order
};
constexpr Job jobs[] = {
    {None},
    {NormalAttack, StatusName::MoveToAttack, Words::Attack},
    {PlunderAttack, StatusName::MoveToAttack},
    {Pollute, StatusName::MoveToPollute},
    {Collect, StatusName::MoveToCollect, Words::Harvest},
    {Build, StatusName::MoveToBuild, Words::Build},
    {Sleep, StatusName::MoveToSleep},
    {Transport, StatusName::Transport},
};

const Job& JobOf(BehaviourOfObjects work) { return *std::ranges::find(jobs, work, &Job::work); }

// The states of dragons that the player can call, in the order in which they are chosen.
constexpr StatusName callOrder[] = {
    StatusName::Idle,          StatusName::WanderStatus, StatusName::Transport,
    StatusName::MoveToCollect, StatusName::MoveToBuild,  StatusName::MoveToAttack,
    StatusName::Collecting,    StatusName::Build,        StatusName::AttackRear,
};

constexpr int32_t nobodyFreeText = 22900001;

bool IsTired(const MapObject& monster) { return OnIsland() && monster.worker.CurrentAP() <= 0; }

// Whether the player can give the dragon orders. In a raid or war he can do so only before and after the fight, and
// only to his own fighters that have appeared.
bool TakesOrders(const MapObject& monster)
{
    const Fight* fight = monster.fight;
    return !fight || (!fight->IsFighting() && fight->GetMonsterFightingCamp(monster) == FightingCamp::PlayerCamp &&
                      monster.node->IsActive());
}

bool IsFree(const MapObject& object) { return object.CurrentItemStatus() == ItemStatus::None; }

bool IsThere(const MapObject& object)
{
    StatusName status = object.CurrentStatus();
    return status != StatusName::Drag && status != StatusName::DeadAnimationStatus && status != StatusName::DeadStatus;
}

// Picks random entries until one fits. Tries only as often as the list is long, so it may return null although one
// fits.
template <class F>
MapObject* DrawOne(const std::vector<MapObject*>& list, F fits)
{
    for (size_t tries = list.size(); tries > 0; tries--) {
        MapObject* one = list[size_t(engine::Random::Shared().Int(0, int32_t(list.size())))];
        if (fits(*one)) return one;
    }
    return nullptr;
}

}  // namespace

// ---- kinds of work

BehaviourOfObjects MonsterWork::WorkAt(const MapObject& place)
{
    if (place.GetDestructType() == DestructType::DestroyedByAlly) return NormalAttack;
    if (place.harvest.Row()) return Collect;
    if (place.ObjectType() == MapObject::SleepBuilding_ObjectType) return Sleep;
    return place.ObjectType() == MapObject::Foundation_ObjectType ? Build : None;
}

BehaviourOfObjects MonsterWork::CalculateBehaviour(const MapObject& item, const MapObject& targetObject)
{
    if (item.IsMonster() && item.harvester.CollectArticleMapObject()) return Transport;
    if (item.IsZombies() && targetObject.isVegetation) return Pollute;
    if (item.IsZombies() && targetObject.GetDestructType() == DestructType::DestroyedByEnemy) return NormalAttack;
    BehaviourOfObjects work = item.IsMonster() ? WorkAt(targetObject) : None;
    auto fights = [](const MapObject& one) { return one.IsMonster() || one.ObjectType() == MapObject::LEAGUE_BOSS; };
    return work == None && fights(item) && fights(targetObject) ? PlunderAttack : work;
}

StatusName MonsterWork::FirstStepOf(BehaviourOfObjects work) { return JobOf(work).begins; }

int32_t MonsterWork::OrderText(const MapObject& place)
{
    return place.HasRow() && place.IsOnLivingLand() ? JobOf(WorkAt(place)).orderText : 0;
}

// ---- work for monsters

MapObject* MonsterWork::GetOneMapObjectToAttackForMonster()
{
    return DrawOne(MapRegistry::MonsterAttackList(), IsThere);
}
MapObject* MonsterWork::GetOneMapObjectToAttackForZombies() { return DrawOne(MapRegistry::EnemyAttackList(), IsThere); }
MapObject* MonsterWork::GetOneMapObjectToPollute() { return DrawOne(MapCells::GetCuredTerrain(), IsFree); }

MapObject* MonsterWork::GetOneMapObjectToBuild()
{
    return DrawOne(MapRegistry::FoundationList(),
                   [](const MapObject& site) { return IsThere(site) && site.foundation.FoundationData(); });
}

MapObject* MonsterWork::GetOneMapObjectToCollect()
{
    return DrawOne(MapRegistry::MonsterHaverstList(), [](const MapObject& source) {
        return IsFree(source) && source.harvest.CanCollected() == CanNoBeCollectedReasonEnum::Normal;
    });
}

MapObject* MonsterWork::GetOneMapObjectToCollect(engine::Vec3 worldPos)
{
    MapObject* nearest = nullptr;
    auto way = [&](const MapObject& one) { return (one.node->WorldPosition() - worldPos).Length(); };
    for (MapObject* one : MapRegistry::MonsterHaverstList()) {
        if (IsThere(*one) && IsFree(*one) && (!nearest || way(*one) < way(*nearest))) nearest = one;
    }
    return nearest;
}

// ---- dragons for work

MapObject* MonsterWork::FirstToCall(const std::vector<MapObject*>& monsters, std::span<const StatusName> order,
                                    const MapObject& target)
{
    auto rank = [&](const MapObject& one) { return std::ranges::find(order, one.CurrentStatus()) - order.begin(); };
    MapObject* best = nullptr;
    for (MapObject* one : monsters) {
        if (one->isPlayerOperate) continue;
        if (one->CurrentStatus() == StatusName::MoveToCollect && one->walk.targetObject.Get() == &target) return one;
        if (rank(*one) == std::ssize(order)) continue;
        if (!best || rank(*one) <= rank(*best)) best = one;
    }
    if (!best) Debug::Log("双击操作未找到龙");
    return best;
}

MapObject* MonsterWork::GetOneMonsterForDoubleClick(const MapObject& target)
{
    std::vector<MapObject*> free = MapRegistry::ActiveMonsterList();
    std::erase_if(free, [](const MapObject* one) { return IsTired(*one) || !TakesOrders(*one); });
    return FirstToCall(free, callOrder, target);
}

bool MonsterWork::CallTo(MapObject& target)
{
    MapObject* monster = InRaid() ? MapRules::Here().FindRaider(target) : GetOneMonsterForDoubleClick(target);
    if (!monster) {
        AnimMgr::PlayFirstLevelTipFromMap(nobodyFreeText, target.TipPosition());
        return false;
    }
    monster->SwitchStatusToIdle();
    monster->SpecifiedTargetObject(&target);
    monster->walk.isDoubleClick = monster->isPlayerOperate = true;
    BehaviourOfObjects work = WorkAt(target);
    if (work == Build) Debug::LogFormat("双击建造，龙ID：{0}", monster->Id());
    if (work == NormalAttack) Debug::LogFormat("双击攻击，龙ID：{0}", monster->Id());
    return true;
}

int32_t MonsterWork::GetHaverstAndTransporstMonsterCount()
{
    return int32_t(std::ranges::count_if(MapRegistry::ActiveMonsterList(), [](const MapObject* one) {
        StatusName status = one->CurrentStatus();
        return status == StatusName::MoveToCollect || status == StatusName::Collecting ||
               one->harvester.CollectArticleMapObject();
    }));
}

bool MonsterWork::CanAudoCollect()
{
    auto busy = std::ranges::count_if(MapRegistry::ActiveMonsterList(), [](const MapObject* one) {
        StatusName status = one->CurrentStatus();
        return status == StatusName::MoveToCollect || status == StatusName::Collecting ||
               status == StatusName::Transport ||
               (status == StatusName::Idle && one->harvester.CollectArticleMapObject());
    });
    return busy < MapCells::GetEmptyPlotCount();
}

void MonsterWork::DropMonster(MapObject& monster, const MapGrid& cell)
{
    MapObject* target = cell.entity.Get();
    if (!monster.IsMonster() || !target || !OrderText(*target)) return;
    if (IsTired(monster)) {
        return AnimMgr::PlayFirstLevelTipFromMap(Words::TooTired, monster.TipPosition());
    }
    if (WorkAt(*target) == Collect) {
        if (target->harvest.CanCollected() == CanNoBeCollectedReasonEnum::MountNotEnough) {
            return AnimMgr::PlayFirstLevelTipFromMap(Words::AllHarvested, monster.TipPosition());
        }
        if (!target->harvest.MakeRoom()) return;
    }
    monster.SpecifiedTargetObject(target);
    monster.isPlayerOperate = true;
}

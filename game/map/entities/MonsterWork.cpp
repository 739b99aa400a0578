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
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"

using enum BehaviourOfObjects;

namespace {

// Whom the player calls first, by what they are doing. Others do not come.
constexpr StatusName callOrder[] = {
    StatusName::Idle,          StatusName::WanderStatus, StatusName::Transport,
    StatusName::MoveToCollect, StatusName::MoveToBuild,  StatusName::MoveToAttack,
    StatusName::Collecting,    StatusName::Build,        StatusName::AttackRear,
};

bool IsTired(const MapObject& monster) { return OnIsland() && monster.worker.CurrentAP() <= 0; }

// Whoever takes part in a fight listens before it and after it, and only when he has entered.
bool TakesOrders(const MapObject& monster)
{
    const Fight* fight = monster.fight;
    return !fight || (!fight->IsOn() && fight->CampOf(monster) == FightingCamp::PlayerCamp && monster.node->IsActive());
}

bool IsFree(const MapObject& object) { return object.CurrentItemStatus() == ItemStatus::None; }

bool IsThere(const MapObject& object)
{
    StatusName status = object.CurrentStatus();
    return status != StatusName::Drag && status != StatusName::DeadAnimationStatus && status != StatusName::DeadStatus;
}

// As many draws as there are objects. Who is unlucky tries again later.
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

BehaviourOfObjects MonsterWork::CalculateBehaviour(const MapObject& item, const MapObject& targetObject)
{
    bool isMonster = item.IsMonster();
    DestructType destruct = targetObject.GetDestructType();
    if (isMonster && item.harvester.CollectArticleMapObject()) return Transport;
    if (item.IsZombies() && targetObject.isVegetation) return Pollute;
    if (isMonster && destruct == DestructType::DestroyedByAlly) return NormalAttack;
    if (item.IsZombies() && destruct == DestructType::DestroyedByEnemy) return NormalAttack;
    auto fights = [](const MapObject& one) { return one.IsMonster() || one.ObjectType() == MapObject::LEAGUE_BOSS; };
    if (fights(item) && fights(targetObject)) return PlunderAttack;
    if (!isMonster) return None;
    if (targetObject.BasicData().canHarvest) return Collect;
    if (targetObject.ObjectType() == MapObject::SleepBuilding_ObjectType) return Sleep;
    return targetObject.ObjectType() == MapObject::Foundation_ObjectType ? Build : None;
}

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

MapObject* MonsterWork::GetOneMonsterForDoubleClick(const MapObject& target)
{
    MapObject* best = nullptr;
    auto place = [](const MapObject& one) { return std::ranges::find(callOrder, one.CurrentStatus()); };
    for (MapObject* one : MapRegistry::ActiveMonsterList()) {
        if (one->isPlayerOperate || IsTired(*one) || !TakesOrders(*one)) continue;
        if (one->CurrentStatus() == StatusName::MoveToCollect && one->walk.targetObject.Get() == &target) {
            best = one;
            break;
        }
        if (place(*one) == std::end(callOrder)) continue;
        if (!best || place(*one) <= place(*best)) best = one;
    }
    if (best) {
        best->SwitchStatusToIdle();
    } else {
        Debug::Log("双击操作未找到龙");
    }
    return best;
}

int32_t MonsterWork::GetHaverstAndTransporstMonsterCount()
{
    return int32_t(std::ranges::count_if(MapRegistry::ActiveMonsterList(), [](const MapObject* one) {
        StatusName status = one->CurrentStatus();
        return status == StatusName::MoveToCollect || status == StatusName::Collecting ||
               one->harvester.CollectArticleMapObject();
    }));
}

void MonsterWork::DropMonster(MapObject& monster, const MapGrid& cell)
{
    MapObject* target = cell.entity.Get();
    if (!monster.IsMonster() || !target || !target->HasRow() || !target->IsOnLivingLand()) return;
    BehaviourOfObjects work = CalculateBehaviour(monster, *target);
    if (work != NormalAttack && work != Collect && work != Build) return;
    if (IsTired(monster)) {
        return AnimMgr::PlayFirstLevelTipFromMap(L10NMgr::GetText(30300064), monster.TipPosition());
    }
    if (work == Collect && !target->harvest.MakeRoom()) return;
    monster.SpecifiedTargetObject(target);
    monster.isPlayerOperate = true;
}

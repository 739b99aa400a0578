#include "game/map/entities/MonsterWork.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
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

bool IsTired(const MapObject& monster)
{
    return GlobalVariable::GameState() == GameState::MainSceneMode && monster.worker.CurrentAP() <= 0;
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

MapObject* MonsterWork::GetOneMapObjectToCollect()
{
    const MapMgr::ObjectList& sources = MapMgr::MonsterHaverstList();
    for (size_t tries = sources.size(); tries > 0; tries--) {
        MapObject* one = sources[size_t(engine::Random::Shared().Int(0, int32_t(sources.size())))];
        bool isFree = one->CurrentItemStatus() == ItemStatus::None;
        if (isFree && one->harvest.CanCollected() == CanNoBeCollectedReasonEnum::Normal) return one;
    }
    return nullptr;
}

MapObject* MonsterWork::GetOneMonsterForDoubleClick(const MapObject& target)
{
    MapObject* best = nullptr;
    auto place = [](const MapObject& one) { return std::ranges::find(callOrder, one.CurrentStatus()); };
    for (MapObject* one : MapMgr::ActiveMonsterList()) {
        if (one->isPlayerOperate || IsTired(*one)) continue;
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
    return int32_t(std::ranges::count_if(MapMgr::ActiveMonsterList(), [](const MapObject* one) {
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
    if (work != Collect && work != Build) return;  // pending: MapObject::RandomAttackDistance()
    if (IsTired(monster)) {
        return AnimMgr::PlayFirstLevelTipFromMap(L10NMgr::GetText(30300064), monster.TipPosition());
    }
    if (work == Collect && !target->harvest.MakeRoom()) return;
    monster.SpecifiedTargetObject(target);
    monster.isPlayerOperate = true;
}

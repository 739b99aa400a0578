#include "game/map/entities/Body.h"

#include <network.pb.h>

#include <algorithm>

#include "engine/core/Random.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/features/vip-tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/map/widgets/HPSlider.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Vec3;

namespace {

constexpr float DYING_ANIMATION_DURATION_NORMAL = 1;

// One roll decides what comes out, and the range how often. What finds no room waits for a ball.
void PutOut(const OutputData& items, const std::vector<int32_t>& count, Vec3 place, ObjectReport& report,
            std::vector<int32_t>& withoutRoom)
{
    const MapObjectData* row = count.size() == 2 ? items.GetOutputResult() : nullptr;
    if (!row) return;
    for (int32_t left = engine::Random::Shared().Int(count[0], count[1]); left > 0; left--) {
        MapMgr::Dropped dropped = MapMgr::OutPutOneMapObject(place, *row);
        if (dropped.onGrid) report.Add(*dropped.onGrid);
        if (dropped.noRoom) withoutRoom.push_back(row->id);
    }
}

}  // namespace

void Body::ResetHP()
{
    maxHP = 0;
    if (object.GetDestructType() != DestructType::CannotBeDestroy) {
        const DestructEventData* row = TableDataMgr::GetSingleDestructEventData(object.Id());
        if (row) maxHP = row->hp;
    }
    if (object.IsMonster()) {
        const MonsterAttributesData* row = TableDataMgr::GetSingleMonsterAttributesData(object.Id());
        if (row) maxHP = row->bloodVolume;
    }
    currentHP = maxHP;
}

void Body::Clear()
{
    dyingAnimation.Kill();
    purificationPowerList.clear();
    if (hpSlider) hpSlider->Hide();
}

void Body::DeductionHP(int64_t damage)
{
    if (currentHP == 0) return;  // nobody dies twice
    currentHP = std::max<int64_t>(currentHP - damage, 0);
    if (hpSlider) hpSlider->SetValueWithAniamtion(currentHP, maxHP);
    if (currentHP == 0) SelfDead();
}

void Body::IncreasePurificationPower(MapObject* orb)
{
    if (currentHP == 0) return;
    purificationPowerList.push_back(orb);
    if (!hpSlider) hpSlider = HPSlider::Show(object);
}

void Body::RemovePurificationPower(MapObject* orb)
{
    std::erase_if(purificationPowerList, [orb](const auto& one) { return !one || one.Get() == orb; });
    if (purificationPowerList.empty() && hpSlider) hpSlider->Hide();
}

// ---- death

void Body::SelfDead()
{
    Debug::LogFormat("{0}死亡！", object.node->Name());
    TaskModel::RecordOperateWithTaskTag(object.IsZombies() ? TaskType::Kill : TaskType::Destroy, object.Id(), 1);
    Clear();
    object.SwitchStatus(object.IsGroundObject() ? StatusName::DeadStatus : StatusName::DeadAnimationStatus);
}

void Body::DeadAnimationStatusEnter()
{
    if (!object.EntityNode()) return object.SwitchStatus(StatusName::DeadStatus);
    auto end = [this] { object.SwitchStatus(StatusName::DeadStatus); };
    dyingAnimation = AnimMgr::PlayMonsterDeathAnimation(object, DYING_ANIMATION_DURATION_NORMAL, Alive(&object, end));
}

void Body::DeadStatusEnter()
{
    if (GlobalVariable::GameState() == GameState::PlunderMode) return object.node->SetActive(false);
    DestroyOutPut();
    MapMgr::RemoveMapObjectEntity(object);
}

void Body::DestroyOutPut()
{
    const DestructEventData* row = TableDataMgr::GetSingleDestructEventData(object.Id());
    if (!row || object.GetDestructType() == DestructType::CannotBeDestroy) return;
    ObjectReport report;
    if (object.IsGroundObject()) report.Remove(object);
    Vec3 place = object.node->WorldPosition();
    std::vector<int32_t> withoutRoom;
    PutOut(row->outputItems, row->outputCount, place, report, withoutRoom);
    PutOut(row->extraOutputItems, row->extraOutputCount, place, report, withoutRoom);
    if (!withoutRoom.empty()) report.AddFloating(TrophyBallMgr::AddTrophyBall(object.InstantPos(), withoutRoom));
    report.Send(GameProto::OBJECT_ACT_TYPE_NIL);
}

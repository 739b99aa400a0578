#include "game/map/merge/MergeRun.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Node.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/entities/Purification.h"
#include "game/map/grid/LandChanges.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/SpecialBall.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapRules.h"
#include "game/map/merge/MergeMgr.h"
#include "game/map/merge/MergePreview.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/map/Movements.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Ref;

namespace {

void NoteMiracle(int32_t id)
{
    if (GlobalVariable::IsMiracleItem(id)) AnalyticsModel::UserDefineEvent(SelfEvent::MIRACLE_ITEM, id);
}

// Puts a special ball for which there is no free cell into a loot ball in the middle of the screen.
MapObject* FloatSpecialBall(int32_t item)
{
    constexpr int32_t id = MapObject::OBJECT_ID_SPECIAL_BALL;
    const std::vector<int32_t>& life = TableDataMgr::GetSingleMapObjectData(id)->liveTime;
    const engine::Vec3 place = TrophyBallMgr::ViewCenter();
    Point cell = MapCells::GetPointByWorldPos(place);
    MapObjectGameData ball{.id = TrophyBallMgr::GetTrophyBallID(id), .x = cell.x, .y = cell.y};
    MapObjectGameData& inside = ball.object_list.emplace_back(MapObjectGameData{.id = id});
    inside.status = int32_t(MAP_OBJECT_STATUS::Lock);
    inside.shop_id = item;  // what the special ball holds
    inside.dead_time = MapObject::Draw(life);
    inside.delete_time = TimerMgr::GetSeconds() + MapObject::Draw(life);  // replaced when it leaves the loot ball
    return TrophyBallMgr::AddTrophyBallEntity(place, std::move(ball));
}

// The extra egg that a merge of this object brings while the dragon nursery is on; 0 for none.
int32_t DrawEgg(int32_t merged)
{
    int32_t egg = MapRules::Here().ExtraOfMerge(merged);
    if (egg) Debug::LogFormat("活动概率产出了蛋：{0}", egg);
    return egg;
}

// The cell where the results appear. Free objects meet at the first one, which may be out at sea beyond the last cell.
MapGrid* TargetCell(const MergeGroup& group)
{
    const MapObject& first = *group.members[0];
    if (!first.BasicData().detachGrid) return group.target;
    return MapCells::GetMapGridData(MapCells::NearestCell(first.node->WorldPosition()));
}

}  // namespace

void MergeRun::Start(MergeGroup group)
{
    MergePreview::RecycleAllMergeOutLine();
    std::shared_ptr<MergeRun> run(new MergeRun(std::move(group)));
    run->MoveMapObjectToMerge();
}

MergeRun::MergeRun(MergeGroup found)
    : group(std::move(found)),
      target(TargetCell(group)),
      footprint(group.members[0]->Area()),
      isFree(group.members[0]->BasicData().detachGrid),
      id(group.members[0]->Id())
{
    if (!isFree) MergeMgr::SetContinuousMergCount(MergeMgr::ContinuousMergCount() + 1);
    for (const Ref<MapObject>& member : group.members) {
        member->SetReserved(true);
        if (isFree) member->SwitchStatusToIdle();  // a dragon that joins at the last moment lays down what it carries
        member->SwitchStatus(StatusName::MergeAnimationStatus);
        ObjectDrop::BeingSqueezeAwayClearAssociation(*member);
        const std::vector<MapGrid*>& cells = member->staticMapGridList;
        usedCells.insert(usedCells.end(), cells.begin(), cells.end());
    }
    for (const Ref<MapObject>& other : group.inTheWay) {
        other->isCanBeSelected = false;
        ObjectDrop::BeingSqueezeAwayClearAssociation(*other);
    }
}

void MergeRun::MoveMapObjectToMerge()
{
    MergePreview::HideMergeTip();
    engine::Vec3 place = isFree ? group.members[0]->node->Position() : MapCells::GetWorldPosByPoint(target->point);
    Movements::MustEnd(AnimMgr::PlayMergeAnimation(place, group.members, MergeMgr::MERGE_MOVE_TIME,
                                                   [run = shared_from_this()] { run->GenerateObject(); }));
}

// ---- the results take the place of the members

void MergeRun::GenerateObject()
{
    // Something may have taken a member off the map meanwhile.
    std::erase_if(group.members, [](const Ref<MapObject>& one) { return !one; });
    std::erase_if(group.inTheWay, [](const Ref<MapObject>& one) { return !one; });
    if (group.members.empty()) return;

    const size_t memberCells = usedCells.size();
    const int count = int(group.members.size());
    const MergeCounts counts(count);
    if (isFree) {
        ReleaseLeftovers(counts.leftovers);
        if (group.members.empty()) return;  // too few are left for a merge
    } else {
        const bool isTotem = group.members[0]->ObjectType() == MapObject::OBJECT_TYPE_TOTEM;
        isTotem ? SoundMgr::PlayMergeTotem() : SoundMgr::PlayMerge();
    }

    ObjectReport report;
    int32_t cured = DeleteObject(report);
    MoveSqueezedObject(report);
    GenerateNextLevelObject(report, counts.nextLevel);
    const int leftovers = isFree ? 0 : counts.leftovers;  // free ones have stayed on the map
    for (int i = 0; i < leftovers; i++) {
        GenerateMapObject(MergeData(id, GameProto::RANDOM_ACTION_MERGE_NORMAL), report);
    }
    for (const MergeData& result : withoutRoom) {
        report.AddFloating(TrophyBallMgr::AddTrophyBall(target->point, {result.originData->id}));
        NoteMiracle(result.originData->id);
    }
    if (Debug::Enabled()) Debug::Log("参与合成:" + report.Summary());
    if (!isFree) report.Log(GuideLog_MapObjectType::Merge);
    report.Send(GameProto::OBJECT_ACT_TYPE_NIL);
    const MergeEventData* rule = TableDataMgr::GetSingleMergeEventData(id);
    if (rule) Deeds::Tell({Deed::MadeByMerge, rule->targetID, counts.nextLevel});
    if (cured) Deeds::Tell({Deed::MergedOnDeadLand, id, cured});
    Deeds::Tell({.what = Deed::Merged, .id = id, .count = count, .place = MapCells::GetWorldPosByPoint(target->point)});
    const bool hasResultOnCells = usedCells.size() > memberCells;
    if (!isFree && hasResultOnCells) ContinueMerge(usedCells[memberCells]);
}

// Free objects that the merge does not need stay on the map unchanged.
void MergeRun::ReleaseLeftovers(int count)
{
    for (; count > 0; count--) {
        MapObject& rest = *group.members.back();
        rest.SetReserved(false);
        rest.SwellTo(1, MergeMgr::BACK_ORIPOS_TIME);
        rest.SwitchStatusToIdle();
        group.members.pop_back();
    }
}

int32_t MergeRun::DeleteObject(ObjectReport& report)
{
    std::vector<MapGrid*> cured;
    std::vector<UpdateTerrainInfo> changes;
    for (const Ref<MapObject>& member : group.members) {
        for (MapGrid* cell : member->staticMapGridList) {
            if (cell->Status() == MapGridState::UnlockButDead) cured.push_back(cell);
        }
    }
    for (MapGrid* cell : cured) {
        VFXMgr::PlayDeadLandCuredVFX(*cell);
        cell->SetStatus(MapGridState::UnlockAndCured);
        changes.push_back({.point = cell->point, .state = MapGridState::UnlockAndCured});
    }
    for (const Ref<MapObject>& member : group.members) {
        if (isFree) {
            if (monsterName.empty()) monsterName = member->monsterName;
            if (member->IsMonster()) report.Remove(*member);
            MapRegistry::RecycleEntityMapObject(member.Get());
        } else {
            report.Remove(*member);
            MapPlacing::RemoveMapObjectEntity(*member);
        }
    }
    LandChanges::SendGridStatusChange(UpdateTerrainEventType::AllChange, changes);
    return int32_t(cured.size());
}

// Objects in the way move to free cells, or into loot balls when there are none.
void MergeRun::MoveSqueezedObject(ObjectReport& report)
{
    std::vector<MapGrid*> covered = MapCells::GetMapGridDatas(target->point, footprint);
    for (const Ref<MapObject>& other : group.inTheWay) {
        if (other->staticMapGridList.empty()) {
            Debug::LogErrorFormat("严重错误，保留现场数据{0}", other->Id());
            continue;
        }
        report.Remove(*other);
        std::vector<MapGrid*> room = MapSearch::GetPlacableGrids(other->StaticPos(), other->BasicData(), covered);
        if (!room.empty()) {
            MapPlacing::MoveMapObject(room[0]->point, *other);
            if (CameraGestureMgr::IsFree()) ObjectDrop::FollowLarge(*other);
            report.Add(*other);
        } else {
            MapObject* ball = TrophyBallMgr::AddTrophyBall(other->node->WorldPosition(), *other);
            if (ball) ball->specialBallContent = other->specialBallContent;  // reported for the loot ball, too
            report.AddFloating(ball);
            MapPlacing::RemoveMapObjectEntity(*other);
        }
    }
}

void MergeRun::GenerateNextLevelObject(ObjectReport& report, int count)
{
    const MergeEventData* rule = TableDataMgr::GetSingleMergeEventData(id);
    if (!rule || count == 0) return;
    engine::Vec3 place = MapCells::GetWorldPosByPoint(target->point);
    MergeMgr::AddScore(rule->exp * count);
    AnimMgr::PlayExpFirstLevelTip(rule->exp * count, place + engine::Vec3(0.5f, 0.5f));
    for (int i = 0; i < count; i++) {
        VFXMgr::PlaySynthesisVFX(target->point);
        for (const MergeData& result : GetMergeData(*rule)) GenerateMapObject(result, report);
    }
    if (int32_t egg = DrawEgg(id))
        GenerateMapObject(MergeData(egg, GameProto::RANDOM_ACTION_MERGE_OTHER_ITEM1), report);
}

void MergeRun::MonsterMergeActivityBuild(ObjectReport& report, int32_t mergeId, Point point)
{
    if (int32_t egg = DrawEgg(mergeId)) Deliver({egg}, MapCells::GetWorldPosByPoint(point), report);
}

void MergeRun::GenerateMapObject(const MergeData& result, ObjectReport& report)
{
    const MapObjectData& row = *result.originData;
    if (row.detachGrid) return GenerateFreeObject(row, report);

    std::vector<MapGrid*> room = MapSearch::GetPlacableGrids(target->point, row);
    if (result.IsSpecialItem()) {
        AnalyticsModel::UserDefineEvent(SelfEvent::SPECIAL_OFFER_PRODUCE, row.objectType);
        if (room.empty()) return report.AddFloating(FloatSpecialBall(row.id));
    }
    const int32_t newId = result.IsSpecialItem() ? MapObject::OBJECT_ID_SPECIAL_BALL : row.id;
    MapObject* made = room.empty() ? nullptr : MapPlacing::AddMapObjectOnGrid(room[0]->point, newId);
    if (!made) return withoutRoom.push_back(result);
    if (result.IsSpecialItem()) made->node->Get<SpecialBall>()->SpecialBallInit(row.id, result.needDiamondCount);
    if (CameraGestureMgr::IsFree()) ObjectDrop::FollowLarge(*made);
    AnimMgr::PlayMoveAnimation(*made, MapCells::GetWorldPosByPoint(target->point), made->node->WorldPosition(),
                               MergeMgr::GENERATE_MOVE_TIME);
    usedCells.insert(usedCells.end(), room.begin(), room.end());
    results.push_back(made);
    report.Add(*made);
    NoteMiracle(newId);
}

void MergeRun::GenerateFreeObject(const MapObjectData& row, ObjectReport& report)
{
    engine::Vec3 place = MapCells::GetWorldPosByPoint(target->point);
    if (row.objectType == MapObject::OBJECT_TYPE_PURIFY_POWER) {
        const LifePowerData* power = TableDataMgr::GetSingleLifePowerData(row.id);
        return Purification::CreatPurificationPowerLogic(target->point, place, row.id, power ? power->value : 0,
                                                         PurificationPowerSourceType::Merge);
    }
    MapObject* made = MapRegistry::CreateMapObject(row.id);
    made->node->SetPosition(place);
    if (!made->IsMonster()) return;
    made->monsterName = monsterName;
    if (MergeMgr::IsFirstClassDragonEgg(row.id)) {
        made->worker.Restore(made->worker.CurrentAP() + ConstValueMgr::MergeExtraAp());
    }
    const bool isLastLevel = row.id % 10 == 0;  // the id of a dragon ends in its level
    if (isLastLevel) AnalyticsModel::UserDefineEvent(SelfEvent::MIRACLE_MONSTER, row.id);
    report.Add(*made);
}

// ---- the next merge of the chain

void MergeRun::ContinueMerge(const MapGrid* resultCell)
{
    const MapObject* made = resultCell->entity.Get();
    const char* missing = !made ? "格子物体为空" : !made->HasRow() ? "格子物体数据为空" : nullptr;
    if (missing) return Debug::LogFormat("{0}{1}*{2}", missing, resultCell->point.x, resultCell->point.y);
    if (!made->BasicData().canMerge) return;
    if (!MergeMgr::IsContinuousMerge() || MergeMgr::IsLevelMax(made->Id())) return;
    Debug::LogFormat("判断连续合成目标点：{0}**{1}", resultCell->point.x, resultCell->point.y);
    Point beside = resultCell->point + Point::neighbour[size_t(engine::Random::Shared().Int(0, 8))];
    MergeMgr::ShowContinuousMergeCount(MergeMgr::ContinuousMergCount(), beside);

    auto next = MergeGroup::FindNext(results, usedCells);
    if (!next) return;
    Debug::LogFormat("连续合成点{0}**{1}", next->target->point.x, next->target->point.y);
    Start(std::move(*next));
}

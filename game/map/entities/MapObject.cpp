#include "game/map/entities/MapObject.h"

#include "engine/core/Random.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Fields.h"
#include "engine/scene/HitBox.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MonsterWork.h"
#include "game/map/entities/Speciality.h"
#include "game/map/entities/Status.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/Movements.h"
#include "game/map/records/MapObjectGameData.h"
#include "game/map/records/ObjectReport.h"
#include "game/map/saves/CellRows.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Ref;
using engine::Vec2;
using engine::Vec3;

COMPONENT(MapObject)

// ---- its kind

const MapObjectData& MapObject::BasicData() const
{
    static const MapObjectData nothing;
    return basicData ? *basicData : nothing;
}

const std::string& MapObject::KnownAs() const
{
    return monsterName.empty() ? L10NMgr::GetText(BasicData().name) : monsterName;
}
int32_t MapObject::Id() const { return BasicData().id; }
int32_t MapObject::ObjectType() const { return BasicData().objectType; }
int32_t MapObject::Level() const { return BasicData().level; }
Handbook MapObject::HandBook() const { return Handbook(BasicData().illustration); }
DestructType MapObject::GetDestructType() const { return DestructType(BasicData().destructType); }
bool MapObject::IsGroundObject() const { return !BasicData().detachGrid; }
bool MapObject::IsMonster() const { return HandBook() == Handbook::Monster && BasicData().detachGrid; }

Point MapObject::Area() const { return AreaOf(BasicData()); }

Point MapObject::AreaOf(const MapObjectData& row)
{
    return row.area.size() == 2 ? Point(row.area[0], row.area[1]) : Point::one;
}

Vec2 MapObject::CenterPos() const
{
    Point area = Area();
    Vec2 anchor = StaticPos().ToVec2();
    // The middle of an object that is one cell wide is its anchor, however long it is.
    return area.x == 1 ? anchor : anchor + (area - Point::one).ToVec2() / 2;
}

bool MapObject::WasOpened() const { return BasicData().initLock && mapObjectStatus == MAP_OBJECT_STATUS::Normal; }

Vec3 MapObject::TipPosition() const
{
    const engine::Node* entity = EntityNode();
    if (!entity) return node->WorldPosition();
    if (!Picture()) return entity->WorldPosition() + Vec3(0, 1);
    return entity->WorldPosition() + Vec3(0, Picture()->LocalBounds().Max().y * entity->WorldScale().y);
}

int32_t MapObject::Draw(const std::vector<int32_t>& range)
{
    return range.size() == 2 ? engine::Random::Shared().Int(range[0], range[1] + 1) : 0;
}

// ---- set-up

void MapObject::CreatInitializeTableData(int32_t id)
{
    InitializeTableData(id);
    animation.FindParts();
}

void MapObject::OnTake()
{
    MapItem::OnTake();
    static_cast<MapObjectValues&>(*this) = {};
    jobFlags.Clear();
    purifier.ClearPurifier();
}

void MapObject::InitializeTableData(int32_t id)
{
    basicData = TableDataMgr::GetSingleMapObjectData(id);
    if (!basicData) Debug::LogErrorFormat("There is no map object with the id {0}", id);
}

void MapObject::ResetMemberVariables()
{
    bool turned = (IsMonster() || IsZombies()) && engine::Random::Shared().Int(0, 2) == 0;
    node->SetScale(turned ? Vec3(-1, 1, 1) : Vec3(1, 1, 1));
    animation.Reset();
    body.ResetHP();
    worker.Rest();
    fighter.InitializeAttackData();
    SwitchStatus(StatusName::Idle);
}

void MapObject::ReturnPoolClearAssociation()
{
    isSelected = isDraged = isTimeStill = isPlayerOperate = false;
    engine::Tweens::Kill(node);
    body.Clear();
    foundation.ClearAllBuilder();
    harvest.CollectInterrupt(true);
    sleepBuilding.ClearAllSleeper();
    harvester.Clear();
    SwitchStatus(StatusName::Idle);
    SetCurrentItemStatus(ItemStatus::None);
    animation.StopEntityIdleAnimation();
    spawn.DerivativeClear();
    harvest.CollectTimeClear();
    life.SurvivalTimeClear();
    tap.ClearClickOutPutTime();
    tip.HideTip();
    tip.SetShouldShowGodTip(false);
    ClearObjectAttribute();
    fight = nullptr;
}

void MapObject::ClearObjectAttribute()
{
    polluteTarget.ClearAllPolluter();
    SetTouchable(true);
    for (auto* part : node->GetAllWithin<engine::Drawing>()) part->ClearValues();
    isVegetation = isEntity = isSealLock = isBridge = false;
    hue = 0;
}

void MapObject::InitializeGameData(const MapObjectGameData& record, bool sendServer)
{
    jobFlags.Restore(record.signState);
    const int32_t savedJobs = jobFlags.MapObjectSignState();
    isCanBeSelected = true;
    if (BasicData().initLock) mapObjectStatus = MAP_OBJECT_STATUS(record.status);
    if (WasOpened()) {
        VFXMgr::PlayMapChestUnlockedVFX(*this);
        animation.Breathe();
    }
    if (IsMonster()) {
        monsterName = record.name;
        worker.Restore(record.actionPoints);
        if (!record.object_list.empty()) harvester.CollectMountingObject(record.object_list[0].id);
    }
    if (ObjectType() == Foundation_ObjectType) {
        foundation.InitialzieFoundationData(record.shop_id, float(record.foundation_progress) / Foundation::savedSteps);
    } else {
        specialBallContent = record.shop_id;  // the record has one field for both
    }
    if (ObjectType() == SleepBuilding_ObjectType) sleepBuilding.CacheBuildingGameData(record);
    if (Id() == OBJECT_ID_EXCHANGE_ITEM) {
        exchangeActivityItemID = record.taskID;
        deleteTimeStamp = record.delete_time;
    }
    tap.ClickOutPutInit(record);
    life.SurvivalTimeInit(IsSpecialBall() ? record.delete_time - TimerMgr::GetSeconds() : record.dead_time);
    harvest.CollectInit(record);
    spawn.DerivativeInit(record);
    remain_amount = record.remain_amount;
    if (auto* special = node->Get<Speciality>()) special->Restored();
    tip.ShowMapObjectTip();
    if (sendServer) jobFlags.ReportChanges(savedJobs);
}

void MapObject::InitializeExtraGameData()
{
    isCanBeSelected = true;
    if (OnIsland()) AnalyticsModel::OutPutPayTreasureChest(ObjectType(), Id());
    if (BasicData().initLock) {
        if (InChapter()) mapObjectStatus = MAP_OBJECT_STATUS::Normal;
        if (OnIsland() || InFestival()) mapObjectStatus = MAP_OBJECT_STATUS::Lock;
    }
    if (ObjectType() == Foundation_ObjectType) foundation.InitialzieFoundationData(0, 0);
    spawn.DerivativeInit();
    life.SurvivalTimeInit();
    tap.ClickOutPutInit();
    harvest.CollectInit();
    animation.EntityAnimationInit();
    tip.ShowMapObjectTip();
    if (IsZombies()) SoundMgr::PlayEnemyAppear();
}

// Only for objects on cells. Free objects are reported by the code that moves them.
void MapObject::ReportChange(int32_t action)
{
    if (!IsGroundObject()) return;
    CellRows::UpdateMapObjectTable(StaticPos(), this);
    ObjectReport report;
    report.StartAddObjectUpdate(*this, true);
    report.Send(action);
}

// ---- time

void MapObject::Step()
{
    if (!isTimeStill) {
        Ref<MapObject> self = this;
        Status::Of(currentStatus).StatusUpdate(*this);
        if (self) foundation.BeBuildUpdate();
        if (!self) return;
    }
    animation.Update();
}

void MapObject::MapObejctTimeout(bool all)
{
    (all ? isTimeStill : areJobsPaused) = true;
    if (all) harvester.timer.Pause();
    for (JobTimer* timer : JobTimers()) timer->Pause();
}

void MapObject::MapObejctTimeRecovery(bool all)
{
    (all ? isTimeStill : areJobsPaused) = false;
    if (!isTimeStill) harvester.timer.Resume();
    if (isTimeStill || areJobsPaused) return;
    for (JobTimer* timer : JobTimers()) timer->Resume();
}

void MapObject::TemporarySaveTimerTime()
{
    for (JobTimer* timer : JobTimers()) timer->Note();
}

// ---- state

void MapObject::SwitchStatus(StatusName next)
{
    Status::Of(currentStatus).StatusQuit(*this);
    currentStatus = next;
    Status::Of(next).StatusEnter(*this);
}

void MapObject::SwitchStatusToIdle()
{
    harvester.UnloadingCollectObject(node->WorldPosition());
    SwitchStatus(StatusName::Idle);
}

void MapObject::SpecifiedTargetObject(MapObject* target)
{
    SwitchStatus(StatusName::Idle);  // ends the present work, while targetObject is still the old target
    walk.targetObject = target;
    if (!target) return;
    StatusName next = MonsterWork::FirstStepOf(MonsterWork::CalculateBehaviour(*this, *target));
    if (next == StatusName::MoveToAttack) fighter.RandomAttackDistance();
    if (next != StatusName::Idle) SwitchStatus(next);
}

void MapObject::SetCurrentItemStatus(ItemStatus role)
{
    auto isHarvested = [](ItemStatus one) {
        return one == ItemStatus::BeCollecting || one == ItemStatus::CollectMonsterFull;
    };
    bool before = isHarvested(std::exchange(currentItemStatus, role));
    if (isHarvested(role) == before) return;
    before ? VFXMgr::RemoveCollectingVFX(*this) : VFXMgr::PlayCollectingVFX(*this);
}

void MapObject::SetTargetPos(Vec3 place)
{
    walk.targetPos = place;
    SwitchStatus(StatusName::WanderStatus);
}

void MapObject::SetSelected(bool selected)
{
    isSelected = selected;
    SwitchHeldStatus(StatusName::Select, selected);
}

void MapObject::SetDraged(bool draged)
{
    isDraged = draged;
    SwitchHeldStatus(StatusName::Drag, draged);
}

void MapObject::SetReserved(bool isReserved)
{
    isCanBeSelected = !isReserved;
    currentMergeState = isReserved ? MergeState::MergeAnimation : MergeState::CanMerge;
}

void MapObject::SwitchHeldStatus(StatusName held, bool isHeld)
{
    switch (currentStatus) {
        case StatusName::AttackFront:
        case StatusName::AttackAnimation:
        case StatusName::ShootWait:
        case StatusName::DeadAnimationStatus:
        case StatusName::DeadStatus:
        case StatusName::EnterHomeAnimation:
        case StatusName::QuitHomeAnimation:
            return;  // selecting or dragging must not interrupt these states
        default:
            SwitchStatus(isHeld ? held : StatusName::Idle);
    }
}

// ---- movements

engine::Tween MapObject::SlideTo(Vec3 place, float seconds)
{
    if (currentMergeState == MergeState::MergeAnimation) return {};
    sliding.Kill();
    return sliding = engine::Tweens::To(node, engine::Position, place, seconds);
}

engine::Tween MapObject::SwellTo(float size, float seconds)
{
    if (IsVanishing()) return {};
    swelling.Kill();
    float turned = node->Scale().x < 0 ? -1.f : 1.f;
    return swelling = engine::Tweens::To(node, engine::Scale, Vec3(size * turned, size, size), seconds);
}

void MapObject::Vanish(std::function<void()> gone)
{
    if (IsVanishing()) return;
    swelling.Kill();
    isCanBeSelected = false;
    vanishing = AnimMgr::PlayDisappearAnimation(node).OnComplete(this, std::move(gone));
    Movements::MustEnd(vanishing);
}

// ---- looks

const engine::Drawing* MapObject::Picture() const
{
    return EntityNode() ? EntityNode()->Get<engine::Drawing>() : nullptr;
}

std::vector<engine::Drawing*> MapObject::ShadedParts() const { return node->GetAllWithin<engine::Drawing>(); }

void MapObject::Shade(float turn, float saturation, float value)
{
    for (auto* part : ShadedParts()) {
        part->SetValue("_Hue", turn);
        part->SetValue("_Saturation", saturation);
        part->SetValue("_Value", value);
    }
}

// Cured ground is drawn over the edges of dead ground.
void MapObject::SetDrawnAboveDeadLand(bool above)
{
    if (!isVegetation) return;
    for (auto* part : ShadedParts()) part->SetOrder(above);
}

void MapObject::SetTouchable(bool touchable)
{
    if (auto* box = node->GetWithin<engine::HitBox>()) box->SetOn(touchable);
}

void MapObject::DisplayAsUnLockAndCured()
{
    if (isSealLock) return;
    if (isEntity) {
        node->SetActive(true);
        SetTouchable(true);
        if (!IsPurified()) return;
    }
    SetDrawnAboveDeadLand(true);
    const VegetationData* ground = isVegetation ? GetVegetationData() : nullptr;
    if (ground) {
        Shade(float(ground->hueValue), ground->saturation, ground->brightness);
    } else {
        Shade(0, 1, 1);
    }
}

void MapObject::DisplayAsUnlockButDead(const DeadLandData* dead, bool keepVegetationColor)
{
    if (isSealLock || (isEntity && isDraged)) return;
    if (isEntity) {
        Shade(0, 0.2f, 0.7f);
        node->SetActive(true);
        return SetTouchable(false);
    }
    if (!dead) return;
    SetDrawnAboveDeadLand(false);
    const VegetationData* ground = isVegetation && keepVegetationColor ? GetVegetationData() : nullptr;
    if (ground) {
        Shade(float(ground->hueValue), ground->saturation * dead->saturation, ground->brightness * dead->brightness);
    } else {
        Shade(0, dead->saturation, dead->brightness);
    }
}

void MapObject::DisplayAsLock()
{
    const MapGrid* first = staticMapGridList.empty() ? nullptr : staticMapGridList.front();
    const DeadLandData* dead = first && first->Status() != MapGridState::UnlockAndCured ? first->deadLandData : nullptr;
    Shade(0, dead ? dead->saturation : 1, dead ? dead->brightness : 1);
    if (!isEntity) return;
    node->SetActive(false);
    SetTouchable(false);
}

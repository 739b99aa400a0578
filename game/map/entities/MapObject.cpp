#include "game/map/entities/MapObject.h"

#include "engine/core/Random.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Fields.h"
#include "engine/scene/HitBox.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/records/MapObjectGameData.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Color;
using engine::Vec2;
using engine::Vec3;

FIELDS(MapObject, Component)

// ---- what it is

const MapObjectData& MapObject::BasicData() const
{
    static const MapObjectData nothing;
    return row ? *row : nothing;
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
    return area.x == 1 ? anchor : anchor + (area - Point::one).ToVec2() / 2;
}

// ---- set-up

void MapObject::CreatInitializeTableData(int32_t id)
{
    entityNode = node->Find(std::to_string(id));
    if (entityNode) entityPosition = entityNode->Position();
}

void MapObject::OnTake()
{
    MapItem::OnTake();
    isSelected = isDraged = isTimeStill = isPlayerOperate = false;
    isCanBeSelected = true;
    currentItemStatus = ItemStatus::None;
    mapObjectStatus = MAP_OBJECT_STATUS::Normal;
    mapObjectSourcesType = MapObejctSourcesType::None;
    monsterOnlyId = remain_amount = 0;
    name.clear();
}

void MapObject::InitializeTableData(int32_t id)
{
    row = TableDataMgr::GetSingleMapObjectData(id);
    if (!row) Debug::LogErrorFormat("There is no map object with the id {0}", id);
}

void MapObject::ResetMemberVariables()
{
    if (entityNode) {
        entityNode->SetPosition(entityPosition);
        entityNode->SetScale(1);
    }
    bool turned = (IsMonster() || IsZombies()) && engine::Random::Shared().Int(0, 2) == 0;
    node->SetScale(turned ? Vec3(-1, 1, 1) : Vec3(1, 1, 1));
    currentMergeState = MergeState::CanMerge;
    SwitchStatus(StatusName::Idle);
}

void MapObject::ReturnPoolClearAssociation()
{
    isSelected = isDraged = isTimeStill = isPlayerOperate = false;
    engine::Tweens::Kill(node);
    if (entityNode) engine::Tweens::Kill(entityNode);
    SwitchStatus(StatusName::Idle);
    ClearObjectAttribute();
}

void MapObject::ClearObjectAttribute()
{
    SetTouchable(true);
    for (auto* part : node->GetAllWithin<engine::Drawing>()) part->ClearValues();
    isVegetation = isEntity = isSealLock = isBridge = false;
    hue = 0;
}

void MapObject::InitializeGameData(const MapObjectGameData& record, bool)
{
    isCanBeSelected = true;
    if (BasicData().initLock) mapObjectStatus = MAP_OBJECT_STATUS(record.status);
    if (IsMonster()) name = record.name;
    remain_amount = record.remain_amount;
}

void MapObject::InitializeExtraGameData()
{
    isCanBeSelected = true;
    if (!BasicData().initLock) return;
    GameState mode = GlobalVariable::GameState();
    if (mode == GameState::LevelModel) mapObjectStatus = MAP_OBJECT_STATUS::Normal;
    if (mode == GameState::MainSceneMode || mode == GameState::EventTemplate) mapObjectStatus = MAP_OBJECT_STATUS::Lock;
}

// ---- state

void MapObject::SwitchStatus(StatusName next) { currentStatus = next; }

void MapObject::SetSelected(bool selected)
{
    isSelected = selected;
    ChangeHold(StatusName::Select, selected);
}

void MapObject::SetDraged(bool draged)
{
    isDraged = draged;
    ChangeHold(StatusName::Drag, draged);
}

void MapObject::ChangeHold(StatusName held, bool on)
{
    switch (currentStatus) {
        case StatusName::AttackFront:
        case StatusName::AttackAnimation:
        case StatusName::ShootWait:
        case StatusName::DeadAnimationStatus:
        case StatusName::DeadStatus:
        case StatusName::EnterHomeAnimation:
        case StatusName::QuitHomeAnimation:
            return;  // it finishes what it has begun
        default:
            SwitchStatus(on ? held : StatusName::Idle);
    }
}

// ---- looks

std::vector<engine::Drawing*> MapObject::ShadedParts() const { return node->GetAllWithin<engine::Drawing>(); }

void MapObject::Shade(float turn, float saturation, float value)
{
    for (auto* part : ShadedParts()) {
        part->SetValue("_Hue", turn);
        part->SetValue("_Saturation", saturation);
        part->SetValue("_Value", value);
    }
}

// Living ground grows over the edges of dead land, which is a little purple.
void MapObject::SetLiving(bool living)
{
    if (!isVegetation) return;
    for (auto* part : ShadedParts()) {
        part->SetOrder(living);
        part->SetValue("_Color", living ? Color() : Color::Hex(0xDCC8FF));
    }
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
    SetLiving(true);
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
    SetLiving(false);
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

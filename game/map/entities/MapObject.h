#pragma once
#include <string>

#include "game/map/entities/MapObjectIds.h"
#include "game/map/grid/MapItem.h"

namespace engine {
class Drawing;
}
struct DeadLandData;
struct MapObjectData;
struct MapObjectGameData;

// What an object is doing. One at a time.
enum class StatusName {
    Idle,
    MoveToAttack,
    AttackFront,
    AttackAnimation,
    ShootWait,
    AttackRear,
    MoveToPollute,
    Polluting,
    MoveToCollect,
    Collecting,
    Select,
    Drag,
    MoveToBuild,
    Build,
    MoveToSleep,
    EnterHomeAnimation,
    Sleeping,
    QuitHomeAnimation,
    WanderStatus,
    Transport,
    MergeAnimationStatus,
    FreezeStatus,
    DeadAnimationStatus,
    DeadStatus,
};

// What others are doing to it.
enum class ItemStatus {
    None,
    CollectTarget,
    BeCollecting,
    CollectMonsterFull,
    AttackTarget,
    BeAttacking,
    PolluteTarget,
    BePollute,
    BuildTarget,
    BeBuilding,
    SleepTarget,
    SleepBuildingWorking,
};

// Its part in a merge that is under way. A preview alone changes nothing here.
enum class MergeState { CanMerge, MergeAnimation, EnterHomeAnimation, QuitHomeAnimation };

enum class MAP_OBJECT_STATUS { Null, Normal, Lock };

enum class MapObejctSourcesType { None, NewGeneration, ShopBuy };

// A thing on the map: what it is, by its row, where it stands, and what state it is in. What it does for a living, how
// it merges and how it is moved are services and jobs beside it. Ground, walls and covers are map objects without a
// row. They all come from pools, so a Ref to one reads as empty once it left the map.
class MapObject : public MapItem, public MapObjectIds {
public:
    void Bind(engine::Binder& binder) override;
    void OnTake() override;

    // ---- what it is. Without a row its values are those of an empty one.
    bool HasRow() const { return row != nullptr; }
    const MapObjectData& BasicData() const;
    int32_t Id() const;
    int32_t ObjectType() const;
    int32_t Level() const;
    Handbook HandBook() const;
    DestructType GetDestructType() const;
    bool IsGroundObject() const;  // stands on cells
    bool IsMonster() const;
    bool IsZombies() const { return ObjectType() == OBJECT_TYPE_EVIL_MONSTER; }

    Point Area() const;  // cells along x and along y
    static Point AreaOf(const MapObjectData& row);
    engine::Vec2 CenterPos() const;  // of its cells, in cells

    // ---- set-up, by the registry: once for a new instance, at every hand-out, and at the end of each creation
    void CreatInitializeTableData(int32_t id);
    void InitializeTableData(int32_t id);
    void ResetMemberVariables();
    void ReturnPoolClearAssociation();
    void ClearObjectAttribute();  // its colours and what it was on the map
    // Its first set-up on the map: from what was saved of it, or as a new one.
    void InitializeGameData(const MapObjectGameData& record, bool sendServer);
    void InitializeExtraGameData();

    // ---- state
    StatusName CurrentStatus() const { return currentStatus; }
    void SwitchStatus(StatusName next);

    bool IsSelected() const { return isSelected; }
    void SetSelected(bool selected);
    bool IsDraged() const { return isDraged; }
    void SetDraged(bool draged);

    bool isCanBeSelected = true;
    bool isTimeStill = false;      // neither its state nor its jobs go on
    bool isPlayerOperate = false;  // a monster in the player's hand
    ItemStatus currentItemStatus = ItemStatus::None;
    MergeState currentMergeState = MergeState::CanMerge;
    MAP_OBJECT_STATUS mapObjectStatus = MAP_OBJECT_STATUS::Normal;
    MapObejctSourcesType mapObjectSourcesType = MapObejctSourcesType::None;
    int32_t monsterOnlyId = 0;  // the number by which the player's monsters are told apart
    int32_t remain_amount = 0;  // of spilled coins and stones
    std::string name;           // the player's for a monster

    // ---- looks
    void DisplayAsUnLockAndCured();
    void DisplayAsUnlockButDead(const DeadLandData* dead, bool keepVegetationColor);
    void DisplayAsLock();

    engine::Node* EntityNode() const { return entityNode; }  // the part that moves, leans and swells

protected:
    // What takes on the colours of the land.
    virtual std::vector<engine::Drawing*> ShadedParts() const;

private:
    void Shade(float hue, float saturation, float value);
    void SetLiving(bool living);
    void SetTouchable(bool touchable);
    void ChangeHold(StatusName held, bool on);

    const MapObjectData* row = nullptr;
    engine::Node* entityNode = nullptr;
    engine::Vec3 entityPosition;  // of the entity node at rest
    StatusName currentStatus = StatusName::Idle;
    bool isSelected = false;
    bool isDraged = false;
};

#pragma once
#include <array>
#include <string>

#include "engine/motion/Tween.h"
#include "game/map/entities/Body.h"
#include "game/map/entities/EntityAnimation.h"
#include "game/map/entities/Fighter.h"
#include "game/map/entities/Foundation.h"
#include "game/map/entities/Harvester.h"
#include "game/map/entities/HarvestSource.h"
#include "game/map/entities/JobSigns.h"
#include "game/map/entities/LifeJob.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/map/entities/MonsterAI.h"
#include "game/map/entities/ObjectTip.h"
#include "game/map/entities/Polluter.h"
#include "game/map/entities/PolluteTarget.h"
#include "game/map/entities/Purifier.h"
#include "game/map/entities/SleepBuilding.h"
#include "game/map/entities/Sleeper.h"
#include "game/map/entities/SpawnJob.h"
#include "game/map/entities/TapJob.h"
#include "game/map/entities/Walk.h"
#include "game/map/entities/Worker.h"
#include "game/map/grid/MapItem.h"

namespace engine {
class Drawing;
}
class Fight;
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
    const std::string& KnownAs() const;  // the player's name for it, or its kind's
    int32_t Id() const;
    int32_t ObjectType() const;
    int32_t Level() const;
    Handbook HandBook() const;
    DestructType GetDestructType() const;
    bool IsGroundObject() const;  // stands on cells
    bool IsMonster() const;
    bool IsZombies() const { return ObjectType() == OBJECT_TYPE_EVIL_MONSTER; }
    bool WasOpened() const;  // it comes with a lock

    Point Area() const;  // cells along x and along y
    static Point AreaOf(const MapObjectData& row);
    engine::Vec2 CenterPos() const;                                            // of its cells, in cells
    engine::Vec3 TipPosition() const;                                          // above its head
    bool IsOnLivingLand() const { return !IsGroundObject() || IsPurified(); }  // where jobs go on
    bool IsFoughtOver() const
    {
        return currentItemStatus == ItemStatus::AttackTarget || currentItemStatus == ItemStatus::BeAttacking;
    }

    static int32_t Draw(const std::vector<int32_t>& range);  // one of a row's range, both ends possible

    // ---- set-up, by the registry: once for a new instance, at every hand-out, and at the end of each creation
    void CreatInitializeTableData(int32_t id);
    void InitializeTableData(int32_t id);
    void ResetMemberVariables();
    void ReturnPoolClearAssociation();
    void ClearObjectAttribute();  // its colours and what it was on the map
    // Its first set-up on the map: from what was saved of it, or as a new one.
    void InitializeGameData(const MapObjectGameData& record, bool sendServer);
    void InitializeExtraGameData();
    void ReportChange(int32_t action);  // to the server, an Object_act_type, and to the player's database

    // ---- what it does. Values of a job that it does not have are those of nothing to do.
    TapJob tap{*this};
    HarvestSource harvest{*this};
    SpawnJob spawn{*this};
    LifeJob life{*this};
    JobSigns signs{*this};
    Body body{*this};
    Fighter fighter{*this};
    Polluter polluter{*this};
    PolluteTarget polluteTarget{*this};
    Worker worker{*this};
    Harvester harvester{*this};
    Sleeper sleeper{*this};
    Walk walk{*this};
    MonsterAI ai{*this};
    SleepBuilding sleepBuilding{*this};
    Foundation foundation{*this};
    Purifier purifier{*this};
    EntityAnimation animation{*this};
    ObjectTip tip{*this};

    void Step();  // once a frame, by the registry
    // Its jobs stop and go on; with `all`, its state does too. Whatever stopped them must be over before they go on.
    void MapObejctTimeout(bool all);
    void MapObejctTimeRecovery(bool all);
    void TemporarySaveTimerTime();

    // ---- state
    StatusName CurrentStatus() const { return currentStatus; }
    void SwitchStatus(StatusName next);
    void ResumeStatus(StatusName saved) { currentStatus = saved; }  // without its first step
    void SwitchStatusToIdle();                                      // and lays down what it carries
    void SpecifiedTargetObject(MapObject* target);                  // it works there, if it can do anything with it
    void SetTargetPos(engine::Vec3 place);                          // it goes there

    bool IsSelected() const { return isSelected; }
    void SetSelected(bool selected);
    bool IsDraged() const { return isDraged; }
    void SetDraged(bool draged);

    ItemStatus CurrentItemStatus() const { return currentItemStatus; }
    void SetCurrentItemStatus(ItemStatus role);  // shows when it is being harvested

    void SetTouchable(bool touchable);  // if not, the finger finds what is below
    bool isCanBeSelected = true;
    bool isTimeStill = false;      // neither its state nor its jobs go on
    bool isPlayerOperate = false;  // a monster in the player's hand
    MergeState currentMergeState = MergeState::CanMerge;
    MAP_OBJECT_STATUS mapObjectStatus = MAP_OBJECT_STATUS::Normal;
    MapObejctSourcesType mapObjectSourcesType = MapObejctSourcesType::None;
    Fight* fight = nullptr;              // the rules of the raid or war that it takes part in
    int32_t monsterOnlyId = 0;           // the number by which the player's monsters are told apart
    int32_t remain_amount = 0;           // of spilled coins and stones
    int32_t mergeOrigin = 0;             // the id of what a special merge made it from
    int32_t exchangeActivityItemID = 0;  // the task of an exchange that it stands for, and when that ends
    int32_t deleteTimeStamp = 0;
    std::string name;  // the player's for a monster

    // ---- movements of its node. One at a time takes it to a place, and one changes its size; a new one ends the last
    // of its kind and nothing else. Only the way back to the pool ends them all, for somebody may wait for the end of
    // his.
    engine::Tween SlideTo(engine::Vec3 place, float seconds);
    void StopSliding() { sliding.Kill(); }
    engine::Tween SwellTo(float size, float seconds);  // without turning it round
    // It shrinks, out of everybody's reach. Then `gone` has to take it off the map.
    void Vanish(std::function<void()> gone);
    bool IsVanishing() const { return vanishing.Running(); }

    // ---- looks
    void DisplayAsUnLockAndCured();
    void DisplayAsUnlockButDead(const DeadLandData* dead, bool keepVegetationColor);
    void DisplayAsLock();

    engine::Node* EntityNode() const { return animation.EntityNode(); }  // the part that moves, leans and swells
    engine::Node* Figure() const { return EntityNode() ? EntityNode() : node; }  // that part, or all without one
    const engine::Drawing* Picture() const;                                      // of that part, or null

protected:
    // What takes on the colours of the land.
    virtual std::vector<engine::Drawing*> ShadedParts() const;

private:
    void Shade(float hue, float saturation, float value);
    void SetLiving(bool living);
    void ChangeHold(StatusName held, bool on);
    std::array<JobTimer*, 4> JobTimers() { return {&life.timer, &harvest.timer, &tap.timer, &spawn.timer}; }

    const MapObjectData* row = nullptr;
    StatusName currentStatus = StatusName::Idle;
    ItemStatus currentItemStatus = ItemStatus::None;
    bool isSelected = false;
    bool isDraged = false;
    bool areJobsHeld = false;  // apart from isTimeStill
    engine::Tween sliding, swelling, vanishing;
};

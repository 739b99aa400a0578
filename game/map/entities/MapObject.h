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
#include "game/map/entities/JobFlags.h"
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

// What an object is doing. Status.cpp says what happens in each of these states.
enum class StatusName {
    Idle,
    MoveToAttack,
    AttackFront,      // waits before an attack
    AttackAnimation,  // draws back to shoot
    ShootWait,        // fires its shots
    AttackRear,       // rests after an attack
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
    Transport,             // takes its load to a free cell
    MergeAnimationStatus,  // a merge or its preview moves it
    FreezeStatus,          // does nothing until another state is set
    DeadAnimationStatus,
    DeadStatus,
};

// What monsters are doing to an object. The values that end in Target: they are still on their way to it.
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

// Whether an object is free to merge, or what keeps it from that: it is reserved, for a merge or anything else
// (MergeAnimation, see SetReserved), or a dragon that enters or leaves its house. A merge preview leaves this at
// CanMerge.
enum class MergeState { CanMerge, MergeAnimation, EnterHomeAnimation, QuitHomeAnimation };

// Lock: the object only opens once gems are paid for it (see LockedObject).
enum class MAP_OBJECT_STATUS { Null, Normal, Lock };

// Where a new object comes from. The object's row says for which sources an effect shows its appearance.
enum class MapObejctSourcesType { None, NewGeneration, ShopBuy };

// The values of a map object that begin anew each time it leaves its pool.
class MapObjectValues {
public:
    bool isCanBeSelected = true;
    bool isTimeStill = false;      // paused: neither its state nor its jobs go on
    bool isPlayerOperate = false;  // a dragon that the player holds or has sent to work
    MergeState currentMergeState = MergeState::CanMerge;
    MAP_OBJECT_STATUS mapObjectStatus = MAP_OBJECT_STATUS::Normal;
    MapObejctSourcesType mapObjectSourcesType = MapObejctSourcesType::None;
    Fight* fight = nullptr;              // the raid or war in which it takes part, or null
    int32_t monsterOnlyId = 0;           // the unique number of a player's dragon; 0 in chapters, and for all others
    int32_t remain_amount = 0;           // how much gold or stone lies in a spilled heap
    int32_t specialBallContent = 0;      // the id of the object in a special ball
    int32_t exchangeActivityItemID = 0;  // the task of an exchange stall
    int64_t deleteTimeStamp = 0;         // when an exchange stall closes, in seconds of the server's clock
    std::string monsterName;             // the name that the player gave a dragon

protected:
    ItemStatus currentItemStatus = ItemStatus::None;
    bool isSelected = false;
    bool isDraged = false;
    bool areJobsPaused = false;  // its jobs are paused, for the player drags it; independent of isTimeStill
};

// An object on the map: its kind, which is a row of MapObjectData, its place and its state. What it can do, such as
// fighting or being harvested, is in the parts listed below; game/map/merge merges objects, and game/map/input moves
// them. Ground, walls, bridges and covers are map objects without a row. All come from pools, so a Ref to one reads as
// empty once it has left the map.
class MapObject : public MapItem, public MapObjectIds, public MapObjectValues {
public:
    void OnTake() override;

    // ---- its kind. Without a table row these functions return default values.
    bool HasRow() const { return basicData != nullptr; }
    const MapObjectData& BasicData() const;
    const std::string& KnownAs() const;  // the name that the player gave it, or else that of its kind
    int32_t Id() const;
    int32_t ObjectType() const;
    int32_t Level() const;
    Handbook HandBook() const;
    DestructType GetDestructType() const;
    bool IsGroundObject() const;  // stands on cells; all others are called free: monsters, loot balls, orbs and so on
    bool IsMonster() const;
    bool IsZombies() const { return ObjectType() == OBJECT_TYPE_EVIL_MONSTER; }
    bool IsSpecialBall() const { return Id() == OBJECT_ID_SPECIAL_BALL; }
    // Gold or stone for which the player had no room; remain_amount says how much.
    bool IsSpilledHeap() const { return Id() == OBJECT_ID_SPILLING_COIN || Id() == OBJECT_ID_SPILLING_STONE; }
    bool WasOpened() const;  // it was locked at first and is open now

    Point Area() const;  // how many cells it covers along x and along y
    static Point AreaOf(const MapObjectData& row);
    engine::Vec2 CenterPos() const;    // the middle of its cells, in cell coordinates
    engine::Vec3 TipPosition() const;  // the top of its picture, in the world
    // True for free objects, and for those whose cells are all cured. All others start no timed jobs.
    bool IsOnLivingLand() const { return !IsGroundObject() || IsPurified(); }
    // Monsters attack it or are on their way to do so.
    bool IsUnderAttack() const
    {
        return currentItemStatus == ItemStatus::AttackTarget || currentItemStatus == ItemStatus::BeAttacking;
    }

    // A random number from a range of a table row, which lists the least and the greatest; both are possible.
    static int32_t Draw(const std::vector<int32_t>& range);

    // ---- set-up and clean-up
    void CreatInitializeTableData(int32_t id);  // once, for a new instance of the pool
    void InitializeTableData(int32_t id);       // each time the pool hands the instance out
    void ResetMemberVariables();                // after that: full health and strength, idle
    void ReturnPoolClearAssociation();  // before it returns to its pool: ends its jobs, and the work of monsters at it
    void ClearObjectAttribute();        // resets its colours and its layer
    // Start the jobs of a saved object as its record says, and those of a new one from the beginning. With `sendServer`
    // the server is told if the tables have given the saved object other jobs (see JobFlags).
    void InitializeGameData(const MapObjectGameData& record, bool sendServer);
    void InitializeExtraGameData();
    // Saves the object and reports it to the server; `action` is an Object_act_type.
    void ReportChange(int32_t action);

    // ---- what it can do. Every object has all of these parts; those that its kind does not use do nothing.
    TapJob tap{*this};
    HarvestSource harvest{*this};
    SpawnJob spawn{*this};
    LifeJob life{*this};
    JobFlags jobFlags{*this};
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

    void Step();  // called once a frame by MapRegistry, or by the war in which the object fights
    // Pause and resume the object's timed jobs, and with `all` also what it is doing. Both kinds of pause may overlap:
    // the jobs resume only when neither is left.
    void MapObejctTimeout(bool all);
    void MapObejctTimeRecovery(bool all);
    void TemporarySaveTimerTime();  // see JobTimer::Note

    // ---- state
    StatusName CurrentStatus() const { return currentStatus; }
    void SwitchStatus(StatusName next);
    void ResumeStatus(StatusName saved) { currentStatus = saved; }  // without calling the state's enter function
    void SwitchStatusToIdle();                                      // and lays down what the dragon carries
    void SpecifiedTargetObject(MapObject* target);  // sends a monster to fight, harvest, build or the like there
    void SetTargetPos(engine::Vec3 place);          // lets a dragon walk there

    bool IsSelected() const { return isSelected; }
    void SetSelected(bool selected);
    bool IsDraged() const { return isDraged; }
    void SetDraged(bool draged);
    // A reserved object is about to be merged or given away: the player cannot select it, and no other merge takes it.
    void SetReserved(bool isReserved);

    ItemStatus CurrentItemStatus() const { return currentItemStatus; }
    void SetCurrentItemStatus(ItemStatus role);  // also starts or stops the harvesting effect

    void SetTouchable(bool touchable);  // if not, touches go through to what lies below

    // ---- movements of its node. SlideTo and SwellTo each end their own last tween before they begin a new one. Never
    // end all tweens of the node: other code may wait for the end of its own tween. Only the return to the pool ends
    // them all. SlideTo does nothing while the object merges, for the merge moves it.
    engine::Tween SlideTo(engine::Vec3 place, float seconds);
    void StopSliding() { sliding.Kill(); }
    engine::Tween SwellTo(float size, float seconds);  // the object keeps facing the same side
    // Shrinks the object, which cannot be selected any more, and then calls `gone`, which must take it off the map.
    void Vanish(std::function<void()> gone);
    bool IsVanishing() const { return vanishing.Running(); }

    // ---- looks, by the state of the land
    void DisplayAsUnLockAndCured();
    void DisplayAsUnlockButDead(const DeadLandData* dead, bool keepVegetationColor);
    void DisplayAsLock();

    engine::Node* EntityNode() const { return animation.EntityNode(); }  // the child with its picture, or null
    engine::Node* Figure() const { return EntityNode() ? EntityNode() : node; }
    const engine::Drawing* Picture() const;  // the sprite or skeleton of EntityNode, or null

protected:
    // The drawings that change their colours with the state of the land.
    virtual std::vector<engine::Drawing*> ShadedParts() const;

private:
    void Shade(float hue, float saturation, float value);
    void SetDrawnAboveDeadLand(bool above);
    void SwitchHeldStatus(StatusName held, bool isHeld);
    std::array<JobTimer*, 4> JobTimers() { return {&life.timer, &harvest.timer, &tap.timer, &spawn.timer}; }

    const MapObjectData* basicData = nullptr;
    StatusName currentStatus = StatusName::Idle;
    engine::Tween sliding, swelling, vanishing;
};

#pragma once
#include <vector>

#include "game/map/entities/JobTimer.h"

class MapObject;
struct HarvestEventData;
struct MapObjectGameData;

// Whether a source can take one more dragon right now, and if not, why.
enum class CanNoBeCollectedReasonEnum {
    Normal,           // it can
    IsLock,           // its land is not cured
    MountNotEnough,   // no harvests are left
    MonsterFull,      // enough dragons work there
    InNotCanHarvest,  // its kind cannot be harvested on this map
    IsDrag,           // the player drags it
    ReadyMergrStatus  // it is part of a merge or of its preview
};

// The harvests of an object: how many are left, and which dragons work there. After each cooldown one harvest comes
// back. Objects without a HarvestEventData have no harvests, and all of this does nothing.
class HarvestSource {
public:
    explicit HarvestSource(MapObject& object) : object(object) {}

    void CollectInit();                                 // for a new object, with all its harvests
    void CollectInit(const MapObjectGameData& record);  // for a saved object
    void CollectTimeClear();

    // Starts the countdown to the next harvest. Does nothing on land that is not cured, or when all harvests are there.
    void StartCollectTurnOnTheTimer(float coolDownTime);  // seconds
    void StartCollectTurnOnTheTimer();                    // with the whole cooldown of the row
    void StopCollectTimer();

    const HarvestEventData* Row() const { return row; }  // null without harvests
    int32_t CurrentCollectMount() const { return currentCount; }
    int32_t CurrentMaxCollectMount() const { return maxCount; }
    int32_t CollectChargeTime() const { return timer.SecondsLeft(); }

    JobTimer timer{[this] { CollectChargeTimeOver(); }};

    // ---- the dragons that harvest here
    CanNoBeCollectedReasonEnum CanCollected() const;
    void MonsterMovingToCollect(MapObject& monster);  // the dragon is on its way, or begins to work
    void CollectOver(MapObject& monster);             // the dragon has left
    void ChangeState();                               // updates the object's ItemStatus from the dragons here
    void CollectedSuccess(MapObject& monster);        // uses up one harvest; after the last the object may disappear
    void CollectInterrupt(bool stopAll);              // sends away all dragons, or only those at work

    // ---- the player's orders
    void FindOneMonsterCollect();  // calls an available dragon to harvest here
    // Makes room for a dragon that the player puts down here, if need be by sending another one away. False when the
    // dragon cannot harvest here.
    bool MakeRoom();

private:
    bool SetUp();
    void CollectChargeTimeOver();
    bool IsAllMonsterCollect() const;
    int32_t MostMonsters() const;
    void CollectOverOneMonsterIsCollecting();

    MapObject& object;
    const HarvestEventData* row = nullptr;
    int32_t currentCount = 0, maxCount = 0;        // harvests
    std::vector<engine::Ref<MapObject>> monsters;  // in the order in which they were sent
};

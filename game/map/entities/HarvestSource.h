#pragma once
#include <vector>

#include "game/map/entities/JobTimer.h"

class MapObject;
struct HarvestEventData;
struct MapObjectGameData;

// Whether a source can take one more monster right now, and if not, why.
enum class CanNoBeCollectedReasonEnum {
    Normal,
    IsLock,
    MountNotEnough,
    MonsterFull,
    InNotCanHarvest,
    IsDrag,
    ReadyMergrStatus
};

// What monsters harvest from an object: how often they still can, and who is at it. It grows back one by one.
class HarvestSource {
public:
    explicit HarvestSource(MapObject& object) : object(object) {}

    void CollectInit();  // as a new object; nothing happens for those without this job
    void CollectInit(const MapObjectGameData& record);
    void CollectTimeClear();

    void StartCollectTurnOnTheTimer(float coolDownTime);  // only on cured land, and until it is full
    void StartCollectTurnOnTheTimer();                    // from the beginning
    void StopCollectTimer();

    const HarvestEventData* Row() const { return row; }  // null without this job
    int32_t CurrentCollectMount() const { return currentMount; }
    int32_t CurrentMaxCollectMount() const { return maxMount; }
    int32_t CollectChargeTime() const { return timer.SecondsLeft(); }

    JobTimer timer{[this] { CollectChargeTimeOver(); }};

    // ---- monsters. They come to it, work, and are through with it; each step may change what it looks like.
    CanNoBeCollectedReasonEnum CanCollected() const;
    void MonsterMovingToCollect(MapObject& monster);
    void CollectOver(MapObject& monster);
    void ChangeState();
    void CollectedSuccess(MapObject& monster);  // one harvest less; the last one may take the object away
    void CollectInterrupt(bool stopAll);        // otherwise only those who are at work

    // ---- orders of the player's
    void FindOneMonsterCollect();  // one that is free comes quickly
    bool MakeRoom();               // for one that the player brings; he is told why not

private:
    CanNoBeCollectedReasonEnum Ask() const;  // and the player hears when there is nothing left
    bool Open();
    void CollectChargeTimeOver();
    bool IsAllMonsterCollect() const;
    int32_t MostMonsters() const;
    void CollectOverOneMonsterIsCollecting();

    MapObject& object;
    const HarvestEventData* row = nullptr;
    int32_t currentMount = 0, maxMount = 0;
    std::vector<engine::Ref<MapObject>> monsters;  // in the order in which they were sent
};

#pragma once
#include "game/map/entities/JobTimer.h"

class MapObject;
struct HarvestEventData;
struct MapObjectGameData;

// What monsters harvest from an object: how often they still can. It grows back one by one.
class HarvestSource {
public:
    explicit HarvestSource(MapObject& object) : object(object) {}

    void CollectInit();  // as a new object; nothing happens for those without this job
    void CollectInit(const MapObjectGameData& record, bool sendToServer);
    void CollectTimeClear();

    void StartCollectTurnOnTheTimer(float coolDownTime);  // only on cured land, and until it is full
    void StartCollectTurnOnTheTimer();                    // from the beginning
    void StopCollectTimer();

    const HarvestEventData* Row() const { return row; }  // null without this job
    int32_t CurrentCollectMount() const { return currentMount; }
    int32_t CurrentMaxCollectMount() const { return maxMount; }
    int32_t CollectChargeTime() const { return timer.SecondsLeft(); }

    JobTimer timer{[this] { CollectChargeTimeOver(); }};

private:
    bool Open();
    void CollectChargeTimeOver();

    MapObject& object;
    const HarvestEventData* row = nullptr;
    int32_t currentMount = 0, maxMount = 0;
};

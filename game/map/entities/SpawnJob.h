#pragma once
#include "game/map/entities/JobTimer.h"

class DerivativeProgressbar;
class MapObject;
struct MapObjectData;
struct MapObjectGameData;
struct SpawnEventData;

// What an object brings forth by itself, time and again: on free cells around it, or into the air.
class SpawnJob {
public:
    explicit SpawnJob(MapObject& object) : object(object) {}

    void DerivativeInit();  // as a new object; nothing happens for those without this job
    void DerivativeInit(const MapObjectGameData& record);
    void DerivativeClear();

    void StartDerivativeTurnOnTheTimer(float coolDownTime);  // only on cured land
    void StartDerivativeTurnOnTheTimer();                    // from the beginning
    void StopDerivativeTimer();

    int32_t DerivativeCurrentMount() const { return currentMount; }  // how often it still does
    int32_t DerivativeCurrentMaxMount() const { return maxMount; }
    int32_t DerivativeTimeLeft() const { return timer.SecondsLeft(); }
    float Progress() const;  // of the next one, from 0 to 1

    JobTimer timer{[this] { DerivativeOutPutData(); }};

private:
    void DerivativeOutPutData();

    MapObject& object;
    const SpawnEventData* row = nullptr;
    int32_t currentMount = 0, maxMount = 0;
    float derivativeTime = 0;  // that the next one takes
    engine::Ref<DerivativeProgressbar> bar;
};

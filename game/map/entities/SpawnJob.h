#pragma once
#include "game/map/entities/JobTimer.h"

class DerivativeProgressbar;
class MapObject;
struct MapObjectGameData;
struct SpawnEventData;

// Lets an object produce others by itself, again and again: on free cells around it, or free objects in the air.
class SpawnJob {
public:
    explicit SpawnJob(MapObject& object) : object(object) {}

    void DerivativeInit();                                 // for new objects; does nothing if the kind produces nothing
    void DerivativeInit(const MapObjectGameData& record);  // for a saved object
    void DerivativeClear();

    // Starts the countdown to the next production. Does nothing on land that is not cured.
    void StartDerivativeTurnOnTheTimer(float coolDownTime);  // seconds
    void StartDerivativeTurnOnTheTimer();                    // with a whole interval, drawn from the row
    void StopDerivativeTimer();

    int32_t DerivativeCurrentMount() const { return currentCount; }  // how often it will still produce something
    int32_t DerivativeCurrentMaxMount() const { return maxCount; }
    int32_t DerivativeTimeLeft() const { return timer.SecondsLeft(); }
    float Progress() const;  // towards the next production, from 0 to 1

    JobTimer timer{[this] { DerivativeOutPutData(); }};

private:
    void DerivativeOutPutData();

    MapObject& object;
    const SpawnEventData* row = nullptr;
    int32_t currentCount = 0, maxCount = 0;
    float derivativeTime = 0;  // seconds of the present countdown; after a restart, those that were left of it
    engine::Ref<DerivativeProgressbar> bar;
};

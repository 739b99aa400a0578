#pragma once
#include "game/map/entities/JobTimer.h"

class MapObject;
struct MapObjectGameData;
struct TapEventData;

// What taps bring out of an object. It holds a number of them, and some time after the first was used it is full again.
class TapJob {
public:
    explicit TapJob(MapObject& object) : object(object) {}

    void ClickOutPutInit();  // as a new object; nothing happens for those without this job
    void ClickOutPutInit(const MapObjectGameData& record, bool sendToServer);
    void ClearClickOutPutTime();

    // Only on cured land, and when there is something to fill up.
    void StartClickOutPutTurnOnTheTimer(float coolDownTime);
    void StartClickOutPutTurnOnTheTimer();  // from the beginning
    void StopClickOutPutTimer();

    const TapEventData* Row() const { return row; }  // null without this job
    int32_t ClickOutPutCurrentMount() const { return currentMount; }
    int32_t ClickOutPutMaxMount() const { return maxMount; }
    int32_t ClickOutPutCooldownCurrentTime() const { return timer.SecondsLeft(); }

    JobTimer timer{[this] { ClickOutPutTimeOver(); }};

private:
    void ClickOutPutTimeOver();
    void Fill();

    MapObject& object;
    const TapEventData* row = nullptr;
    int32_t currentMount = 0, maxMount = 0;
};

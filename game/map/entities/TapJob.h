#pragma once
#include "engine/core/Event.h"
#include "game/map/entities/JobTimer.h"

class MapObject;
class ObjectReport;
struct MapObjectGameData;
struct TapEventData;

// What taps bring out of an object. It holds a number of them, and some time after the first was used it is full again.
class TapJob {
public:
    explicit TapJob(MapObject& object) : object(object) {}

    void ClickOutPutInit();  // as a new object; nothing happens for those without this job
    void ClickOutPutInit(const MapObjectGameData& record);
    void ClearClickOutPutTime();

    void ClickOutPut();             // the player taps it
    void HandedIn(int32_t points);  // to the festival, which has counted it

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
    void ShowClickableVFX() const;
    void PickUp();
    void SetOff();
    void CheckDestroy(ObjectReport& report);
    void ShowCharges();  // what is left in it, for those that show it

    MapObject& object;
    const TapEventData* row = nullptr;
    int32_t currentMount = 0, maxMount = 0;
};

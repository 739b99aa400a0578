#pragma once
#include "game/map/entities/JobTimer.h"

class MapObject;
class ObjectReport;
class TapOutput;
struct MapObjectGameData;
struct TapEventData;

// What an object gives when the player taps it. It has a number of taps; a cooldown begins with the first one that is
// used, and at its end all taps are back.
class TapJob {
public:
    explicit TapJob(MapObject& object) : object(object) {}

    void ClickOutPutInit();                                 // for a new object; no taps if its kind gives nothing
    void ClickOutPutInit(const MapObjectGameData& record);  // for a saved object
    void ClearClickOutPutTime();

    void ClickOutPut();             // the player taps the object
    void HandedIn(int32_t points);  // the festival has accepted the object and given `points` for it

    // Starts the cooldown. Does nothing on land that is not cured, or while all taps are there.
    void StartClickOutPutTurnOnTheTimer(float coolDownTime);  // seconds
    void StartClickOutPutTurnOnTheTimer();                    // the whole cooldown of the row
    void StopClickOutPutTimer();

    const TapEventData* Row() const { return row; }  // null if taps give nothing
    int32_t ClickOutPutCurrentMount() const { return currentCount; }
    int32_t ClickOutPutMaxMount() const { return maxCount; }
    int32_t ClickOutPutCooldownCurrentTime() const { return timer.SecondsLeft(); }

    JobTimer timer{[this] { ClickOutPutTimeOver(); }};

private:
    void ClickOutPutTimeOver();
    void Fill();
    void ShowClickableVFX() const;
    void ClickOutPutData(const TapOutput& output, ObjectReport& report);
    void PickUp();
    void SetOffPurifier();
    void CheckDestroy(ObjectReport& report);  // uses up a tap; the last one may remove the object
    void ShowCharges();                       // updates the object's looks to the number of taps left

    MapObject& object;
    const TapEventData* row = nullptr;
    int32_t currentCount = 0, maxCount = 0;  // taps
};

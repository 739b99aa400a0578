#pragma once
#include "engine/motion/Tween.h"

class MapObject;

// Why a dragon leaves the house in which it slept.
enum class QuitBuildingReason {
    OnTheLine,  // its sleep ended while the player was away
    TimeOver,
    SkipTime,
    ClickBuilding,
    HandbookMerge,
    ControlLimit,     // there is room outside again
    RecycleBuilding,  // the house has left the map
};

// How a dragon sleeps: it walks to a house, goes in, sleeps until the house lets it out, and comes out again. The house
// keeps the time (SleepBuilding).
class Sleeper {
public:
    explicit Sleeper(MapObject& object) : object(object) {}

    void GoTo(MapObject& home);
    void LieDownAgain(MapObject& home);  // asleep at once, for a dragon that slept when the game was left
    // The dragon has all its strength again, and even more if gems were paid (useDiamond).
    void SleepSucceed(QuitBuildingReason reason, bool exitHome, bool useDiamond);
    void ComeOut(QuitBuildingReason reason);

    // ---- the steps of its states (see Status.cpp)
    void MoveToSleepStatusEnter();
    void MoveToSleepStatusUpdate();
    void MoveToSleepStatusQuit();
    void EnterHomeAnimationStatusEnter();
    void EnterHomeAnimationStatusQuit();
    void SleepingStatusEnter();
    void SleepingStatusQuit();
    void QuitHomeAnimationStatusEnter();
    void QuitHomeAnimationStatusQuit();

    QuitBuildingReason quitReason = QuitBuildingReason::TimeOver;

private:
    void EndDoorAnimation();

    MapObject& object;
    engine::Tween doorAnimation;
};

#pragma once
#include "engine/motion/Tween.h"

class MapObject;

// Why a monster leaves the house in which it slept.
enum class QuitBuildingReason {
    OnTheLine,  // the time was up before the player came back
    TimeOver,
    SkipTime,
    ClickBuilding,
    HandbookMerge,
    ControlLimit,     // there is room outside again
    RecycleBuilding,  // there is no house any more
};

// A monster's way to bed and back: it walks to a house, slips in, sleeps until it is let out, and comes out fresh.
// These are the steps of its states on the way; the house keeps the time.
class Sleeper {
public:
    explicit Sleeper(MapObject& object) : object(object) {}

    void GoTo(MapObject& home);
    void LieDownAgain(MapObject& home);  // after a start of the game, as if it had never left
    void SleepSucceed(QuitBuildingReason reason, bool exitHome, bool useDiamond);  // it has its strength back
    void ComeOut(QuitBuildingReason reason);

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
    void StopAtTheDoor();

    MapObject& object;
    engine::Tween throughTheDoor;
};

#pragma once
#include "game/map/entities/JobTimer.h"

class MapObject;

// The life time of objects that do not last for ever. At its end the object disappears and may leave another one
// behind.
class LifeJob {
public:
    explicit LifeJob(MapObject& object) : object(object) {}

    void SurvivalTimeInit();                     // for a new object: starts its lifetime, if its kind has one
    void SurvivalTimeInit(int64_t secondsLeft);  // for a saved object
    void SurvivalTimeClear();

    // Does nothing on land that is not cured.
    void StartSurvivalTurnOnTheTimer(float seconds);
    void StartSurvivalTurnOnTheTimer();  // with a new life time, drawn from the row
    void StopSurvivalTimer() { SurvivalTimeClear(); }

    void Dead();  // the object disappears now, as if its time were up

    int32_t SurvivalTime() const { return int32_t(timer.TimeLeft()); }  // seconds left; 0 for objects that last
    // How much of the shortest life of its kind is over, up to 1. Below 0 while more time than that is left.
    float Progress() const { return 1 - timer.TimeLeft() / shortestLife; }

    JobTimer timer{[this] { SurvivalTimeFinish(); }};

private:
    bool IsMortal() const;
    void SurvivalTimeFinish();
    void DisappearAnimationFinish();

    MapObject& object;
    float shortestLife = 1;  // seconds of the shortest life of its kind
};

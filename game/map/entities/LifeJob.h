#pragma once
#include "engine/core/Event.h"
#include "game/map/entities/JobTimer.h"

class MapObject;
struct MapObjectGameData;

// The life time of things that do not last. At its end the object goes, and may leave something behind.
class LifeJob {
public:
    explicit LifeJob(MapObject& object) : object(object) {}

    void SurvivalTimeInit();  // as a new object; nothing happens for those that last
    void SurvivalTimeInit(int32_t secondsLeft);
    void SurvivalTimeClear();

    void StartSurvivalTurnOnTheTimer(float seconds);  // only on cured land
    void StartSurvivalTurnOnTheTimer();               // from the beginning
    void StopSurvivalTimer() { SurvivalTimeClear(); }

    void Dead();  // it goes now, as if its time were up

    int32_t SurvivalTime() const { return int32_t(timer.TimeLeft()); }  // whole seconds; 0 for what lasts
    float Progress() const { return 1 - timer.TimeLeft() / whole; }     // of its life, from 0 to 1

    JobTimer timer{[this] { SurvivalTimeFinish(); }};

private:
    bool IsMortal() const;
    void SurvivalTimeFinish();
    void DisappearAnimationFinish();

    MapObject& object;
    float whole = 1;  // seconds
};

#pragma once
#include "engine/core/Math.h"

class MapObject;

// What an idle monster does by itself. Every few seconds it decides anew.
class MonsterAI {
public:
    explicit MonsterAI(MapObject& object) : object(object) {}

    void ResetIdleTimer();
    void IdleStatusUpdate();
    void MonsterAIForPlunder();  // in a raid: harvest the nearest source, or walk about

    // A random place some way off, where the camera can go.
    static engine::Vec3 GetWanderPosition(engine::Vec3 currentPos);

private:
    void MonsterAIForBasecamp();
    void MonsterAIForChapter();
    void ZombieAIForLevel();
    bool GoFighting();
    void WanderOrRest();
    bool LayDownWhatItCarries();
    bool GoHarvesting();

    MapObject& object;
    float idleTimer = 0, idleMoment = 0;  // seconds spent idle, and after how many it decides anew
};

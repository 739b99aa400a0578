#pragma once
#include "engine/core/Math.h"

class MapObject;

// What a monster does when nobody tells it: every few seconds it makes up its mind.
class MonsterAI {
public:
    explicit MonsterAI(MapObject& object) : object(object) {}

    void ResetIdleTimer();
    void IdleStatusUpdate();
    void SelectStatusUpdate();   // it waits for orders, but not for ever
    void MonsterAIForPlunder();  // raiders never rest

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
    float idleTimer = 0, idleMoment = 0;
};

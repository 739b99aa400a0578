#pragma once
#include "engine/core/Dict.h"
#include "game/map/entities/Speciality.h"
#include "game/map/grid/Point.h"
#include "game/map/records/MapObjectGameData.h"

// The component of a combo ball, a map object that gives something at each tap (see TapJob) until its taps are used up.
class Batterball : public Speciality {
public:
    void Tapped() override { OnBatterballClick(); }

    void Init(int32_t onlyId);  // the ball appears and is tapped once by itself
    void OnBatterballClick();

    int32_t batterBallOnlyID = 0;
};

// The combo balls of all maps. In a chain of merges each one from the second on leaves a combo ball; the longer the
// chain, the better the ball. Balls are saved and appear again when their map is built.
class BatterballMgr {
public:
    using Records = std::vector<MapObjectGameData>;

    static void InitFromCache();
    static const engine::Dict<int32_t, Records>& BatterballDic();  // by chapter, 0 for the island

    static void AddBatterBall(int32_t continuousMergeCount, Point point);
    static void NoteTaps(int32_t id, int32_t onlyID, int32_t left);  // saves how many taps a ball has left
    static void DeleteBatterBall(int32_t id, int32_t onlyID);        // its taps are used up
    static void GenerateBatterBalls();                               // called when a map has been built
    static void ClearLevelData(int32_t chapterIndex);                // does nothing for the island
};

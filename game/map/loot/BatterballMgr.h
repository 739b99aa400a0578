#pragma once
#include "engine/core/Dict.h"
#include "game/map/entities/Speciality.h"
#include "game/map/grid/Point.h"
#include "game/map/records/MapObjectGameData.h"

class MapObject;

// What makes a map object a combo ball. Each tap brings out what taps give, until there are none left.
class Batterball : public Speciality {
public:
    void Bind(engine::Binder& binder) override;
    void Tapped() override { OnBatterballClick(); }

    void Init(int32_t onlyId);  // it gives something at once
    void OnBatterballClick();

    int32_t batterBallOnlyID = 0;
};

// Combo balls: a chain of merges leaves one beside it from its second merge on, the better the longer the chain. Every
// map keeps its own, for the next time it is built.
class BatterballMgr {
public:
    using Records = std::vector<MapObjectGameData>;

    static void InitFromCache();
    static const engine::Dict<int32_t, Records>& BatterballDic();  // by chapter, 0 for the island

    static void AddBatterBall(int32_t continuousMergeCount, Point point);
    static void NoteTaps(int32_t id, int32_t onlyID, int32_t left);
    static void DeleteBatterBall(int32_t id, int32_t onlyID);  // its taps are spent
    static void GenerateBatterBalls();                         // once a map stands
    static void ClearLevelData(int32_t chapterIndex);
};

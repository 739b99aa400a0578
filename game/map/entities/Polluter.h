#pragma once

class MapObject;
struct EnemyData;

// How an evil monster pollutes cured land: it goes to a cell and works there until the cell is dead.
class Polluter {
public:
    explicit Polluter(MapObject& object) : object(object) {}

    float Progress() const;  // with the present cell, 0 to 1

    // ---- the steps of its states (see Status.cpp)
    void MoveToPolluteStatusEnter();
    void MoveToPolluteStatusUpdate();
    void MoveToPolluteStatusQuit();
    void PolluteStatusEnter();
    void PolluteStatusUpdate();
    void PolluteStatusQuit();

private:
    const EnemyData* Row() const;  // null for objects that are no evil monster

    MapObject& object;
    float polluteTimer = 0;
};

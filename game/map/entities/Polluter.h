#pragma once

class MapObject;
struct EnemyData;

// An evil monster as one that spoils living land: it settles on a cell, and after a while that is dead.
class Polluter {
public:
    explicit Polluter(MapObject& object) : object(object) {}

    float Progress() const;  // with the present cell, 0 to 1

    // ---- its states
    void MoveToPolluteStatusEnter();
    void MoveToPolluteStatusUpdate();
    void MoveToPolluteStatusQuit();
    void PolluteStatusEnter();
    void PolluteStatusUpdate();
    void PolluteStatusQuit();

private:
    const EnemyData* Row() const;  // null for what is no evil monster

    MapObject& object;
    float polluteTimer = 0;
};

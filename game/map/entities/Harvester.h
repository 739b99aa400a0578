#pragma once
#include "engine/core/Math.h"
#include "game/map/entities/JobTimer.h"

class CollectBall;
class MapObject;

// A monster as one that harvests. It walks to a source, works there for a while and comes away with something in a
// bubble, which it carries until it finds a place for it.
class Harvester {
public:
    explicit Harvester(MapObject& object) : object(object) {}

    bool IsCollecting() const { return timer.TimeLeft() > 0; }
    float Progress() const;  // from 0 to 1

    int32_t CollectArticleMapObject() const { return carried; }  // the id of what it carries, 0 for nothing
    void CollectMountingObject(int32_t id);
    void UnloadingCollectObject(engine::Vec3 place);  // there or near there; what finds no room floats in a ball
    void Clear();                                     // it leaves the map with what it carries

    // ---- its states
    void MoveToCollectStatusEnter() { Claim(); }
    void MoveToCollectStatusUpdate();
    void MoveToCollectStatusQuit() { Release(); }
    void CollectingStatusEnter();
    void CollectingStatusQuit();
    void TransportStatusUpdate();

    JobTimer timer{[this] { CollectSuccess(); }};

private:
    void Claim();
    void Release();
    void StandBeside(const MapObject& target);
    void CollectSuccess();
    void CollectOutPut();

    MapObject& object;
    engine::Ref<MapObject> source;  // where it is registered, whatever its next target is
    float allTime = 0;
    int32_t carried = 0;
    engine::Ref<CollectBall> collectArticle;
};

#pragma once
#include "engine/core/Math.h"
#include "game/map/entities/JobTimer.h"

class CollectBall;
class MapObject;

// How a dragon harvests: it walks to a source, works there for a while, and then carries what it got, shown in a
// bubble, until it finds a free cell for it.
class Harvester {
public:
    explicit Harvester(MapObject& object) : object(object) {}

    bool IsCollecting() const { return timer.TimeLeft() > 0; }
    float Progress() const;  // from 0 to 1

    int32_t CollectArticleMapObject() const { return carried; }  // the id of what it carries, 0 for nothing
    void CollectMountingObject(int32_t id);                      // from now on it carries an object of this id
    // Lays down what it carries on the nearest free cells, or puts it into a loot ball when there are none. With too
    // many balls on the island it is lost, and the player is told.
    void UnloadingCollectObject(engine::Vec3 place);
    void Clear();  // what it carries is gone, without being laid down

    // ---- the steps of its states (see Status.cpp)
    void MoveToCollectStatusEnter() { JoinSource(); }
    void MoveToCollectStatusUpdate();
    void MoveToCollectStatusQuit() { LeaveSource(); }
    void CollectingStatusEnter();
    void CollectingStatusQuit();
    void TransportStatusUpdate();

    JobTimer timer{[this] { CollectSuccess(); }};

private:
    void JoinSource();
    void LeaveSource();
    void CollectSuccess();
    void CollectOutPut();

    MapObject& object;
    engine::Ref<MapObject> source;  // where this dragon is listed as a worker; walk.targetObject may already differ
    float allTime = 0;              // seconds that the present harvest takes
    int32_t carried = 0;
    engine::Ref<CollectBall> collectArticle;
};

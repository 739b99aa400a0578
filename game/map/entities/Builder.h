#pragma once

class MapObject;

// How a dragon builds: it walks to a building site and works there until the building is finished.
struct Builder {
    // Sends the dragon to a building site. False if the dragon shall not build now; it may do something else then.
    // True even if no site was found; the dragon then stays idle this time.
    static bool LookForWork(MapObject& monster);
    static void GoTo(MapObject& monster, MapObject& site);

    // ---- the steps of its states (see Status.cpp)
    static void MoveToBuildStatusEnter(MapObject& monster);
    static void MoveToBuildStatusUpdate(MapObject& monster);
    static void MoveToBuildStatusQuit(MapObject& monster);
    static void BuildStatusEnter(MapObject& monster);
    static void BuildStatusQuit(MapObject& monster);
};

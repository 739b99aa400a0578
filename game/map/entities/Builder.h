#pragma once

class MapObject;

// What a monster does in the states in which it builds: it walks to the site and hammers there until the house stands.
struct Builder {
    static bool LookForWork(MapObject& monster);  // no when it stays idle
    static void GoTo(MapObject& monster, MapObject& site);

    static void MoveToBuildStatusEnter(MapObject& monster);
    static void MoveToBuildStatusUpdate(MapObject& monster);
    static void MoveToBuildStatusQuit(MapObject& monster);
    static void BuildStatusEnter(MapObject& monster);
    static void BuildStatusQuit(MapObject& monster);
};

#pragma once
#include <vector>

class MapObject;
enum class ItemStatus;

// Those who come to an object to do something to it, and those who are at it already, in the order in which they came.
// Each leaves by itself as soon as it does something else.
class WorkerLists {
public:
    void Come(MapObject& worker);
    void Begin(MapObject& worker);
    bool Leave(const MapObject& worker);  // no when it was on neither list
    void SendAway();                      // all of them, to do nothing

    const std::vector<MapObject*>& Approaching() const { return approaching; }
    const std::vector<MapObject*>& Working() const { return working; }
    std::vector<MapObject*> All() const;
    bool Empty() const { return approaching.empty() && working.empty(); }
    // What the object is to them.
    ItemStatus Role(ItemStatus whileTheyCome, ItemStatus whileTheyWork) const;

private:
    std::vector<MapObject*> approaching, working;
};

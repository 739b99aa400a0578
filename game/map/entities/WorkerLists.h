#pragma once
#include <vector>

class MapObject;
enum class ItemStatus;

// The monsters that are on their way to an object to do something to it, and those that are at work there, both in the
// order in which they came. A monster leaves the lists by itself when its state changes.
class WorkerLists {
public:
    void AddApproaching(MapObject& worker);
    void AddWorking(MapObject& worker);
    bool Remove(const MapObject& worker);  // false when it was on neither list
    void SendAway();                       // makes all of them idle

    const std::vector<MapObject*>& Approaching() const { return approaching; }
    const std::vector<MapObject*>& Working() const { return working; }
    std::vector<MapObject*> All() const;
    bool Empty() const { return approaching.empty() && working.empty(); }
    // The ItemStatus for the object: None if both lists are empty.
    ItemStatus Role(ItemStatus whileTheyCome, ItemStatus whileTheyWork) const;

private:
    std::vector<MapObject*> approaching, working;
};

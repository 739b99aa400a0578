#pragma once

class MapObject;

// A crystal that cures the dead cells beside it. It waits until its own land is cured. Then its life time runs, and at
// the end, or when the player taps it, it disappears and cures them.
class Purifier {
public:
    explicit Purifier(MapObject& object) : object(object) {}

    bool IsPurifier() const;
    bool PurifierIsStart() const { return isStarted; }
    bool IsWaiting() const { return IsPurifier() && !isStarted; }

    void PurifierStart();
    void PurifierImmediatelyTriggerPurifier();  // cures the cells, as it disappears
    void ImmediatelyTriggerPurifier();          // cures the cells at once and removes it from the map
    void ClearPurifier() { isStarted = false; }

private:
    MapObject& object;
    bool isStarted = false;
};

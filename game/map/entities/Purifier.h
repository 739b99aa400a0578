#pragma once

class MapObject;

// A crystal that heals the land beside it. It waits until its own land is cured; then it counts down its life time, and
// goes off at the end or when it is tapped.
class Purifier {
public:
    explicit Purifier(MapObject& object) : object(object) {}

    bool IsPurifier() const;
    bool PurifierIsStart() const { return isStarted; }
    bool IsWaiting() const { return IsPurifier() && !isStarted; }

    void PurifierStart();
    void PurifierImmediatelyTriggerPurifier();  // as it disappears
    void ClearPurifier() { isStarted = false; }

private:
    MapObject& object;
    bool isStarted = false;
};

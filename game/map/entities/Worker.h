#pragma once
#include <algorithm>
#include <cstdint>

class MapObject;
struct MonsterAttributesData;

// What a dragon is good at, and how much strength it has left: its action points (AP), which work uses up and sleep
// restores.
class Worker {
public:
    explicit Worker(MapObject& object) : object(object) {}

    void Rest();  // gives a new dragon all its strength
    void Restore(int32_t ap) { currentAP = ap; }

    const MonsterAttributesData* Attributes() const { return attributes; }  // null for objects that are no dragon
    int32_t CurrentAP() const { return currentAP; }
    void SetCurrentAP(int32_t ap) { currentAP = std::max(ap, 0); }
    void ChangeAP(int32_t change) { SetCurrentAP(currentAP + change); }
    int32_t APCeiling() const;

private:
    MapObject& object;
    const MonsterAttributesData* attributes = nullptr;
    int32_t currentAP = 0;
};

#pragma once
#include <algorithm>
#include <cstdint>

class MapObject;
struct MonsterAttributesData;

// A monster as one that works: how much strength it has left, and what it carries.
class Worker {
public:
    explicit Worker(MapObject& object) : object(object) {}

    void Rest();  // awake and with nothing in its claws
    void Restore(int32_t ap, int32_t carriedId);

    const MonsterAttributesData* Attributes() const { return attributes; }  // null for what is no monster
    int32_t CurrentAP() const { return currentAP; }
    void SetCurrentAP(int32_t ap) { currentAP = std::max(ap, 0); }
    void ChangeAP(int32_t change) { SetCurrentAP(currentAP + change); }
    int32_t APCeiling() const;
    int32_t CollectArticleMapObject() const { return carried; }  // the id of what it carries, 0 for nothing

private:
    MapObject& object;
    const MonsterAttributesData* attributes = nullptr;
    int32_t currentAP = 0;
    int32_t carried = 0;
};

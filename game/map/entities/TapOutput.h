#pragma once
#include "engine/core/Math.h"
#include "game/map/grid/Point.h"

class MapObject;
class ObjectReport;
struct Currency;
struct MapObjectData;
struct TapEventData;

// What one tap gives: things that jump out beside the object, and currencies for the player. It remembers the object as
// it was, for the last tap may take that away.
class TapOutput {
public:
    explicit TapOutput(const MapObject& object);

    // Whether there is room for it; the player is told what is full.
    bool HasRoom(const TapEventData& row) const;
    void Give(const TapEventData& row, ObjectReport& report) const;

    // Of gold and stone up to the player's limit: the rest lies down beside the object.
    void Pay(int32_t currency, int32_t amount, ObjectReport& report) const;
    bool IsFull(int32_t currency) const;  // which the player is told, too

private:
    void Fill(const Currency& currency, int32_t amount, ObjectReport& report) const;
    void PutOut(const TapEventData& row, ObjectReport& report) const;
    void FlyToCounter(int32_t currency, int32_t amount) const;
    void Refuse(int32_t textId) const;

    const MapObjectData& kind;
    Point cell;
    engine::Vec3 position, head;  // of its foot, and above it
};

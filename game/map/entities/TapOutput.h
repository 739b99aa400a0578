#pragma once
#include "engine/core/Math.h"
#include "game/map/grid/Point.h"

class MapObject;
class ObjectReport;
struct Currency;
struct MapObjectData;
struct TapEventData;

// What one tap on an object gives: other objects, which jump out beside it, and currencies for the player. It keeps
// what it needs to know of the tapped object, for the last tap may remove it.
class TapOutput {
public:
    explicit TapOutput(const MapObject& object);

    // Whether there is a free cell, if the tap needs one. If not, the player is told.
    bool HasRoom(const TapEventData& row) const;
    void Give(const TapEventData& row, ObjectReport& report) const;

    // Gives the player a currency. Gold and stone above his limit stay as a heap beside the object.
    void Pay(int32_t currency, int32_t amount, ObjectReport& report) const;
    // Whether the player can hold no more of a currency, or of the only one that the tap gives. If so, he is told.
    bool IsFull(int32_t currency) const;
    bool IsFull(const TapEventData& row) const;

private:
    void Fill(const Currency& currency, int32_t amount, ObjectReport& report) const;
    void PutOut(const TapEventData& row, ObjectReport& report) const;
    void FlyToCounter(int32_t currency, int32_t amount) const;
    void Refuse(int32_t textId) const;

    const MapObjectData& kind;
    Point cell;
    engine::Vec3 position, middle, head;  // the object's place, the middle of its picture, and where its tips appear
};

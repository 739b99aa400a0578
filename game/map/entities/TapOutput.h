#pragma once
#include "engine/core/Math.h"
#include "game/map/grid/Point.h"

class Counter;
class MapObject;
class ObjectReport;
struct MapObjectData;
struct TapEventData;

// What one tap gives: things that jump out beside the object, and gold, stone, gems or experience for the player. It
// remembers the object as it was, for the last tap may take that away.
class TapOutput {
public:
    explicit TapOutput(const MapObject& object);

    // Whether there is room for it; the player is told what is full.
    bool HasRoom(const TapEventData& row) const;
    void Give(const TapEventData& row, ObjectReport& report) const;

    // Up to the player's limit. The rest lies down beside the object.
    void ChangePlayerGoldData(int32_t amount, ObjectReport& report) const;
    void ChangePlayerStoneData(int32_t amount, ObjectReport& report) const;
    bool IsGoldFull() const;  // these two tell the player, too
    bool IsStoneFull() const;

private:
    struct Store;
    bool IsFull(const Store& store) const;
    void Fill(const Store& store, int32_t amount, ObjectReport& report) const;
    void PutOut(const TapEventData& row, ObjectReport& report) const;
    void Pay(int32_t itemType, int32_t amount, ObjectReport& report) const;
    void FlyToCounter(int32_t currency, int32_t amount) const;
    void Refuse(int32_t textId) const;

    static const Store gold, stone;

    const MapObjectData& kind;
    Point cell;
    engine::Vec3 position, head;  // of its foot, and above it
};

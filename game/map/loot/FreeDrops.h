#pragma once
#include <cstdint>

class MapObject;

// Acts on a map object that may bring an extra reward. The numbers are bits of NonObjectData::way. So far the game only
// passes Collect.
enum class NonObjectType : int32_t { Click = 8, Collect = 16, Derivative = 32, Destory = 64, Merge = 128 };

// Extra rewards that the player gets now and then when a dragon has harvested an object: material, chips, a festival's
// tickets.
class FreeDrops {
public:
    // Call it when the act has succeeded.
    static void ExtraChanceOutputLogic(const MapObject& mapObject, NonObjectType action);
};

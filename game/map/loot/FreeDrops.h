#pragma once
#include <cstdint>

class MapObject;

// What may make something drop for free. The numbers are bits of NonObjectData::way.
enum class NonObjectType : int32_t { Click = 8, Collect = 16, Derivative = 32, Destory = 64, Merge = 128 };

// Now and then work on the map brings something beside its yield: material, chips, a festival's tickets.
class FreeDrops {
public:
    static void ExtraChanceOutputLogic(const MapObject& mapObject, NonObjectType action);  // once it is done
};

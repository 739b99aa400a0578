#pragma once
#include <cstdint>
#include <functional>

// Sells packs of special goods for gems, such as the chips of a lottery. VariableData lists the packs and their prices.
class SpecialGoodsModel {
public:
    // Asks the server for one pack of an item, which is named by its DirectModificationDataID. `bought` is called once
    // the player owns the pack. False when the player has too few gems. Nothing happens while an earlier purchase of
    // the same pack waits for its answer.
    static bool Buy(int32_t itemId, int32_t pack, std::function<void(int32_t id, int32_t count)> bought);
};

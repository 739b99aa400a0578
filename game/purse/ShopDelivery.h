#pragma once
#include <cstdint>

#include "game/map/grid/Point.h"

class MapObject;
struct BuildShopData;

// Where bought goods have been put.
enum class ButItemStorageType { InGrid, Floating, TrophyBall };

// Delivers bought goods and takes their price. The goods appear on the map near the middle of the view, or in a loot
// ball when there is no free cell.
class ShopDelivery {
public:
    struct Goods {
        MapObject* object = nullptr;  // null: nothing was delivered, and nothing paid
        ButItemStorageType storage = ButItemStorageType::InGrid;
        Point cell;
        explicit operator bool() const { return object != nullptr; }
    };
    // For a building, `objectId` is its building site, and `built` is the row of the building that will stand there.
    static Goods IncreaseReward(int32_t objectId, int32_t currency, int32_t price,
                                const BuildShopData* built = nullptr);

    // For shops that sell each of their goods only once: puts the objects into a loot ball on the island, notes in
    // `isSold` that they are gone, and takes the price. Null if the player cannot buy them now.
    static MapObject* SellOnce(bool& isSold, int32_t objectId, int32_t count, int32_t currency, int32_t price);
};

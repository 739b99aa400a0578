#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "game/map/grid/Point.h"

class MapObject;
struct BuildShopData;

// Where something went that was bought.
enum class ButItemStorageType { InGrid, Floating, TrophyBall };

// Takes the price of what was bought and puts it onto the map: near the middle of the view, or into a loot ball when
// there is no free cell.
class ShopDelivery {
public:
    struct Goods {
        MapObject* object = nullptr;  // null: nothing was delivered, and nothing paid
        ButItemStorageType storage = ButItemStorageType::InGrid;
        Point cell;
        explicit operator bool() const { return object != nullptr; }
    };
    // Of a building the site is delivered, which needs the row to know what is built there.
    static Goods IncreaseReward(int32_t objectId, int32_t currency, int32_t price,
                                const BuildShopData* built = nullptr);

    static engine::Event<MapObject*>& Event_GoodsDelivered();
};

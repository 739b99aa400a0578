#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/Loot.h"

// An item that the shop always sells. Its price never falls below 0, or the player would be paid for buying it.
struct ShopData {
    enum Type { Shop_Type_Level = 1, Shop_Type_Chest, Shop_Type_Egg };

    int32_t id = 0;
    int32_t index = 0;  // the map object
    int32_t type = 0;   // a Type
    int32_t unlockStar = 0;
    int32_t price = 0;  // of the first purchase
    int32_t priceLimit = 0;
    int32_t costIncrease = 0;  // added to the price with every purchase
    int32_t currency = 0;
    int32_t unlockNeedItemID = 0;

    int32_t PriceAfter(int32_t purchases) const
    {
        int32_t now = std::max(price + purchases * costIncrease, 0);
        return priceLimit > 0 ? std::min(now, priceLimit) : now;
    }
};
RECORD(ShopData, id, index, type, unlockStar, price, priceLimit, costIncrease, currency, unlockNeedItemID)

// A building that the shop sells as a building site.
struct BuildShopData {
    int32_t id = 0;
    int32_t buildingID = 0;
    int32_t unlockStarCount = 0;
    int32_t basePrice = 0;
    int32_t costIncrease = 0;
    std::vector<int32_t> increaseRelated;  // rows whose price rises too when this building is bought
    int32_t currency = 0;
    int32_t buildTime = 0;
    int32_t buildTerrainID = 0;  // the building site
    int32_t skipNeedDiamond = 0;

    int32_t PriceAfter(int32_t purchases) const { return std::max(basePrice + purchases * costIncrease, 0); }
};
RECORD(BuildShopData, id, buildingID, unlockStarCount, basePrice, costIncrease, increaseRelated, currency, buildTime,
       buildTerrainID, skipNeedDiamond)

// An item that may be picked at random for one of the shop's four places that change from time to time.
struct TimedShopData {
    int32_t id = 0;
    OutputData items;
    int32_t pos = 0;
    int32_t weight = 0;
    int32_t startStars = 0;
    int32_t endStars = 0;
    int32_t basePrice = 0;
    int32_t currency = 0;
    int32_t costIncrease = 0;
    std::vector<int32_t> buyCount;
    int32_t needItemIndex = 0;

    int32_t PriceAfter(int32_t purchases) const { return std::max(basePrice + purchases * costIncrease, 0); }
};
RECORD(TimedShopData, id, items, pos, weight, startStars, endStars, basePrice, currency, costIncrease, buyCount,
       needItemIndex)

// A card that brings gems and goods for a week. The game loads no table of them.
struct WeekCardData {
    int32_t id = 0;
    int32_t title = 0;
    int32_t describe = 0;
    int32_t needGem = 0;
    int32_t rewardGem = 0;
    std::vector<int32_t> rewardItem;
    int32_t duration = 0;
    int32_t checkDouble = 0;
    int32_t exclusiveChatBox = 0;
};
RECORD(WeekCardData, id, title, describe, needGem, rewardGem, rewardItem, duration, checkDouble, exclusiveChatBox)

// An item that the VIP shop may pick at random.
struct RandomShopData {
    int32_t id = 0;
    std::string index;  // the map object, as text
    int32_t weight = 0;
    int32_t price = 0;           // despite its name a grade; 7 and above are excellent
    int32_t startStarCount = 0;  // only for players with startStarCount to endStarCount stars; 0: for all
    int32_t endStarCount = 0;
    int32_t number = 0;
    int32_t basePrice = 0;
    int32_t originalPrice = 0;
    float discount = 0;
    int32_t currency = 0;
    int32_t needItemID = 0;
};
RECORD(RandomShopData, id, index, weight, price, startStarCount, endStarCount, number, basePrice, originalPrice,
       discount, currency, needItemID)

// A product that is sold for real money.
struct PurchaseData {
    enum Type { ShopItemType_MonthCard = 2, ShopItemType_UnlockTerrain = 4 };
    enum Tag { Tag_Special = 1, Tag_Hot, Tag_OnlyOne };

    int32_t id = 0;
    int32_t productName = 0;
    int32_t type = 0;  // a Type; any other number: gems
    std::string productIcon;
    int32_t tag = 0;  // a Tag, or none
    int32_t tagName = 0;
    int32_t diamondCount = 0;  // gems; for a month card, those of every day
    int32_t continueDays = 0;
    int32_t priceText = 0;
    int32_t priceCN = 0;
    float priceUS = 0;
    int32_t productId = 0;  // a ProductIdData
    int32_t limitBuyCount = 0;
    int32_t vipExp = 0;
    std::vector<int32_t> reward;  // id, count, id, count
    int32_t unlock = 0;           // the area of the island that the purchase unlocks
};
RECORD(PurchaseData, id, productName, type, productIcon, tag, tagName, diamondCount, continueDays, priceText, priceCN,
       priceUS, productId, limitBuyCount, vipExp, reward, unlock)

// A product as the phone's store knows it.
struct ProductIdData {
    int32_t id = 0;
    int32_t priceText = 0;
    float priceCN = 0;
    float priceUS = 0;
    std::string productId;
    std::vector<std::string> otherProductId;
};
RECORD(ProductIdData, id, priceText, priceCN, priceUS, productId, otherProductId)

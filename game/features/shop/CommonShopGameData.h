#pragma once
#include <cstdint>
#include <string>

struct BuildShopData;
struct ShopData;

// The server uses the same numbers.
enum class ShopItemState {
    Locked,
    UnlockButNotClick,  // new, until the player has looked at it
    Unlocked,
    SoldOut,
};

// Goods that the shop always offers: a building, a chest, an egg, or something that a chapter sells. The price rises
// with each purchase.
class CommonShopGameData {
public:
    explicit CommonShopGameData(const BuildShopData* row) : buildTableData(row) {}
    explicit CommonShopGameData(const ShopData* row) : otherTableData(row) {}

    // The table row of these goods. One of the two is null.
    const BuildShopData* BuildTableData() const { return buildTableData; }
    const ShopData* OtherShopData() const { return otherTableData; }

    int32_t buyCount = 0;
    ShopItemState state = ShopItemState::Locked;

    int32_t ShopID() const;
    int32_t Price() const;
    int32_t Currency() const;
    int32_t UnlockStart() const;   // task stars needed to unlock these goods
    int32_t PlacedObject() const;  // the map object that the buyer gets; for a building, its building site
    int32_t ShownObject() const;   // the map object that the shop shows; for a building, the finished one

    const std::string& Name() const;
    std::string Describe() const { return DescribeObject(ShownObject()); }
    static std::string DescribeObject(int32_t id);  // a dragon's powers, or the description of any other object

private:
    const BuildShopData* buildTableData = nullptr;
    const ShopData* otherTableData = nullptr;
};

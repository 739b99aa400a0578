#pragma once
#include <cstdint>
#include <string>

struct BuildShopData;
struct ShopData;

// As the server numbers them too.
enum class ShopItemState {
    Locked,
    UnlockButNotClick,  // new, until the player has looked at it
    Unlocked,
    SoldOut,
};

// Something that the shop always offers: a building, or else a chest, an egg or what a chapter sells. It grows dearer
// with every one bought.
class CommonShopGameData {
public:
    explicit CommonShopGameData(const BuildShopData* row) : buildTableData(row) {}
    explicit CommonShopGameData(const ShopData* row) : otherTableData(row) {}

    // The row that it comes from; the other one is null.
    const BuildShopData* BuildTableData() const { return buildTableData; }
    const ShopData* OtherShopData() const { return otherTableData; }

    int32_t buyCount = 0;
    ShopItemState state = ShopItemState::Locked;

    int32_t ShopID() const;
    int32_t Price() const;
    int32_t Currency() const;
    int32_t UnlockStart() const;   // stars needed
    int32_t PlacedObject() const;  // what the buyer gets on the map: for a building its site
    int32_t ShownObject() const;   // and what it becomes

    const std::string& Name() const;
    std::string Describe() const { return DescribeObject(ShownObject()); }
    static std::string DescribeObject(int32_t id);  // of a monster, how strong it is

private:
    const BuildShopData* buildTableData = nullptr;
    const ShopData* otherTableData = nullptr;
};

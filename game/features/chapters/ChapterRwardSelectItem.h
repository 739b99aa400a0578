#pragma once
#include "engine/Names.h"

struct MapObjectData;

enum class ChapterRewardSelectItemType { Free, DiamondBuy };

// A card on the reward page. It lies face down until it is turned. Cards that cost gems show their price.
class ChapterRwardSelectItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void InitData(int32_t price);
    void SetPrice(int32_t price);
    static void ShowPrice(Label* label, int32_t price);  // red when the player has fewer gems
    void Close();                                        // the card can no longer be turned
    // `picked`: the player has chosen the card. Otherwise its content is only revealed, in grey.
    void Flip(const MapObjectData& content, bool picked);
    bool IsTurned() const { return isTurned; }
    bool IsFree() const { return type == ChapterRewardSelectItemType::Free; }

    ChapterRewardSelectItemType type = ChapterRewardSelectItemType::Free;
    Image *background = nullptr, *icon = nullptr, *qualityImage = nullptr;
    Label *nameText = nullptr, *levelText = nullptr, *rarityText = nullptr, *priceText = nullptr;
    Node* diamondPrice = nullptr;
    Button *cardButton = nullptr, *helpButton = nullptr;

private:
    Routine Turn(const MapObjectData* content, bool picked);

    int32_t price = 0;
    bool isTurned = false;
};

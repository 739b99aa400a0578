#pragma once
#include "engine/Names.h"

struct VariableData;

// A pack of special goods. The larger the pack, the cheaper each piece.
class SpecialGoodsItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshUI(const VariableData& goods, int32_t offer, bool playAnimation);

    Event<int32_t> Event_OnPurchaseButtonClick;  // index of the pack in the item's VariableData

private:
    void ResetMember();

    Node* streamer = nullptr;  // a ribbon of light that runs over the card as it appears
    Image *goodsIcon = nullptr, *itemImage = nullptr;
    Label *itemCount = nullptr, *originalPrice = nullptr, *currentPrice = nullptr;
    Button* purchaseButton = nullptr;

    int32_t index = 0;
};

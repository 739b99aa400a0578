#pragma once
#include <vector>

#include "engine/Names.h"
#include "game/features/shop/PaidShop.h"

// A card for goods that are sold for money. Month cards have a layout of their own.
class PaidGoodsItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void SetData(PaidShop::PaidGoods goods);

    Event<const PaidGoodsItemData&> Event_OnGoodsButtonClick;

private:
    void RefreshUI();
    void RefreshMonthCard(const PurchaseData& row);
    void RefreshGoods(const PurchaseData& row);
    void RefreshLabel(const PurchaseData& row);
    void RefreshReward(const PurchaseData& row);
    void ShowExtra(const std::string& text);  // shows a line of text above the price

    Button* goodsButton = nullptr;
    Image *bgImage = nullptr, *labelImage = nullptr, *goodsIcon = nullptr;
    Label *labelText = nullptr, *goodsName = nullptr, *priceText = nullptr;
    Node* externDesc = nullptr;
    Label* externDescText = nullptr;
    Node *normalParticle = nullptr, *specialParticle = nullptr;

    Node* normalContent = nullptr;
    Label *diamondCount = nullptr, *vipScoreCount = nullptr, *noReward = nullptr;
    Node* rewardContent = nullptr;
    std::vector<Image*> rewardImageList;
    std::vector<Label*> rewardCountList;

    Node* monthCardContent = nullptr;
    Label *monthCardVIPScoreCount = nullptr, *monthCardDiamondCount = nullptr, *monthCardRewardDesc = nullptr;
    Image* monthCardRewardImage = nullptr;
    Label* monthCardExpireInfo = nullptr;

    PaidShop::PaidGoods data;
};

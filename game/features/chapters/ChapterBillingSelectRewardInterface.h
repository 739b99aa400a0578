#pragma once
#include "engine/Names.h"

class ChapterChest;
class ChapterRwardSelectItem;
class ChapterSelectRewardProbabilityDesInterface;
class GemBar;
struct MapObjectData;
struct TimedChestData;

// The chest that comes with the cards: the player's own when a slot is free, else for gems.
class ChapterFreeBoxItem : public Component {
public:
    void Bind(Binder& binder) override;
    void InitRefresh(const TimedChestData& chest, bool isOwn);
    void ShowPurchased();

    Button* button = nullptr;
    Image* icon = nullptr;
    Label *nameText = nullptr, *diamondCountText = nullptr;
    Node *diamondIcon = nullptr, *purchasedBg = nullptr;
};

// The reward of a won chapter: two cards for nothing, further ones for gems, and a chest.
class ChapterBillingSelectRewardInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void InitData();

    Event<> Event_SelectRewardContinueButtonClick;

    Node* background = nullptr;
    Label* desText2 = nullptr;
    std::vector<ChapterRwardSelectItem*> rewardList;
    ChapterFreeBoxItem* boxItem = nullptr;
    Image* collectBoxTrans = nullptr;  // the chest on its way to its slot
    GemBar* gemBar = nullptr;
    Button *continueButton = nullptr, *exitButton = nullptr;
    Label* exitText = nullptr;
    ChapterChest* chapterChest = nullptr;
    ChapterSelectRewardProbabilityDesInterface* rewardProbability = nullptr;

private:
    int32_t NextPrice() const;
    const MapObjectData* GetLotteryData(const ChapterRwardSelectItem& card, bool picked) const;
    void DrawChest();
    void BuyChest();
    Routine CollectChest(Node* landed);
    void TurnCard(ChapterRwardSelectItem& card);
    void ShowFreeCards();
    void Continue();
    Routine ShowTheRest();

    const TimedChestData* offered = nullptr;
    int32_t diamondBuyCount = 0;
};

#pragma once
#include "engine/Names.h"

class ChapterChest;
class ChapterRwardSelectItem;
class ChapterSelectRewardProbabilityDesInterface;
class GemBar;
struct TimedChestData;

// The chest on the reward page. It is free when the player has an empty slot for it; otherwise it is sold for gems.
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

// The reward page of a won chapter: two free cards, further cards for gems, and a chest.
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
    ChapterChest* chapterChest = nullptr;
    ChapterSelectRewardProbabilityDesInterface* rewardProbability = nullptr;

private:
    void OfferChest();
    void BuyChest();
    Routine FlyChestToSlot(Node* landed);
    void TurnCard(ChapterRwardSelectItem& card);
    void ShowFreeCardCount();
    Routine RevealRemainingCards();

    const TimedChestData* offered = nullptr;
};

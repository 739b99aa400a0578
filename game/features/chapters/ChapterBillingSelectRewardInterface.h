#pragma once
#include "engine/Names.h"

class ChapterChest;
class ChapterFreeBoxItem;
class ChapterRwardSelectItem;
class ChapterSelectRewardProbabilityDesInterface;
class GemBar;
struct TimedChestData;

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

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
    void Created() override;
    void InitData();

    Event<> Event_SelectRewardContinueButtonClick;

    Node* FIELD(background);
    Label* FIELD(desText2);
    std::vector<ChapterRwardSelectItem*> FIELD(rewardList);
    ChapterFreeBoxItem* FIELD(boxItem);
    Image* FIELD(collectBoxTrans);  // the chest on its way to its slot
    GemBar* FIELD(gemBar);
    Button *FIELD(continueButton), *FIELD(exitButton);
    ChapterChest* FIELD(chapterChest);
    ChapterSelectRewardProbabilityDesInterface* FIELD(rewardProbability);

private:
    void OfferChest();
    void BuyChest();
    Routine FlyChestToSlot(Node* landed);
    void TurnCard(ChapterRwardSelectItem& card);
    void ShowFreeCardCount();
    Routine RevealRemainingCards();

    const TimedChestData* offered = nullptr;
};

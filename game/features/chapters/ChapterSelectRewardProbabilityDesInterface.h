#pragma once
#include "engine/Names.h"

// How likely each rarity is on the card that can be bought now, and on the next one.
class ChapterSelectRewardProbabilityDesInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void InitData(int32_t bought);

    Node* backGround = nullptr;
    Button* closeButton = nullptr;
    std::vector<Label*> gradeTexts, thisCardTexts, nextCardTexts;  // by rarity, from 1
};

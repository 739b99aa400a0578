#include "game/features/chapters/ChapterSelectRewardProbabilityDesInterface.h"

#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"

FIELDS(ChapterSelectRewardProbabilityDesInterface, Component, backGround, closeButton, gradeTexts, thisCardTexts,
       nextCardTexts)

constexpr size_t cards = 4;
constexpr const char* chances[][cards] = {
    {"60%", "10%", "0%", "0%"},    // rarity 1
    {"25%", "60%", "20%", "0%"},   // 2
    {"10%", "20%", "60%", "50%"},  // 3
    {"5%", "10%", "20%", "50%"},   // 4
    {"0%", "0%", "0%", "0%"},      // 5
};

void ChapterSelectRewardProbabilityDesInterface::Created()
{
    closeButton->click.Add(this, [this] { node->SetActive(false); });
}

void ChapterSelectRewardProbabilityDesInterface::InitData(int32_t bought)
{
    size_t card = std::min(size_t(bought), cards - 1);
    for (size_t i = 0; i < gradeTexts.size(); i++) {
        auto rarity = int32_t(i) + 1;
        gradeTexts[i]->SetText(SharedLooks::RarityToString(rarity));
        gradeTexts[i]->SetColor(SharedLooks::RarityToColor(rarity));
        thisCardTexts[i]->SetText(chances[i][card]);
        nextCardTexts[i]->SetText(card + 1 < cards ? chances[i][card + 1] : "--");
    }
    node->SetActive(true);
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}

#include "game/features/raids/ShowRandLevelMsg.h"

#include "game/ui/RaidGrades.h"

FIELDS(ShowRandLevelMsg, Component, defaultImage, myRandText, specialImage)

void ShowRandLevelMsg::Init(int32_t place)
{
    bool isMedal = place >= 1 && place <= 3;
    defaultImage->node->Parent()->SetActive(!isMedal);
    specialImage->node->SetActive(isMedal);
    myRandText->SetText(place < 0 ? "--" : std::to_string(place));
    if (isMedal) specialImage->sprite = RaidGrades::GetRankSprite(place);
}

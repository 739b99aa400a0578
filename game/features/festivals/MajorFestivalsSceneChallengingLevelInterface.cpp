#include "game/features/festivals/MajorFestivalsSceneChallengingLevelInterface.h"

#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/tables/ChapterRows.h"
#include "game/ui/UIAnimation.h"

FIELDS(MajorFestivalsSceneChallengingLevelInterface, Component, passportImage, backGround, desText, levelText, okButton,
       closeButton)

void MajorFestivalsSceneChallengingLevelInterface::Created()
{
    for (Button* button : {okButton, closeButton}) {
        button->click.Add(this, [this] { node->SetActive(false); });
    }
}

void MajorFestivalsSceneChallengingLevelInterface::Show()
{
    int32_t needed = MajorFestivalsChapterModel::NextLevelData()->eventLevel;
    levelText->SetText(engine::ToText(needed));
    constexpr int32_t opensAtLevel = 31200042;
    desText->SetText(opensAtLevel, needed);
    passportImage->sprite = Sprites::Get(MajorFestivalGloryModel::GloryPlayer() ? "MF_icon2" : "MF_icon");
    node->SetActive(true);
    // Animated only once, so that players who try the gate again need not wait.
    const bool isFirst = !backGround->Get<UIAnimation>();
    if (isFirst) PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}

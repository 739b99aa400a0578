#include "game/features/festivals/MajorFestivalsSceneChallengingLevelInterface.h"

#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(MajorFestivalsSceneChallengingLevelInterface, Component, passportImage, backGround, TitleText, desText,
       levelText, okButtonText, okButton, closeButton)

void MajorFestivalsSceneChallengingLevelInterface::Created()
{
    TitleText->SetText(L10NMgr::GetText(31200041));
    okButtonText->SetText(L10NMgr::GetText(31200043));
    for (Button* button : {okButton, closeButton}) {
        button->click.Add(this, [this] {
            HideUIAnimation(backGround);
            node->SetActive(false);
        });
    }
}

void MajorFestivalsSceneChallengingLevelInterface::Show()
{
    int32_t needed = MajorFestivalsChapterModel::NextLevelData()->eventLevel;
    levelText->SetText(engine::ToText(needed));
    desText->SetText(Format(L10NMgr::GetText(31200042), needed));
    passportImage->sprite = Sprites::Find(MajorFestivalGloryModel::GloryPlayer() ? "MF_icon2" : "MF_icon");
    node->SetActive(true);
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}

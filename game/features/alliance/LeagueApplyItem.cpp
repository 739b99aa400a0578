#include "game/features/alliance/LeagueApplyItem.h"

#include "engine/ui/RichText.h"
#include "game/ui/AvatarComponent.h"

FIELDS(LeagueApplyItem, engine::VeliskWrapContentItem, avatarComponent, nameText, levelText, trophyText, refuseButton,
       agreeButton)

void LeagueApplyItem::Created()
{
    agreeButton->click.Add(this, [this] { Event_OnAgreeButtonClick.Raise(userID); });
    refuseButton->click.Add(this, [this] { Event_OnRefuseButtonClick.Raise(userID); });
}

void LeagueApplyItem::SetData(const LeaguePlayerData& applicant)
{
    if (std::exchange(userID, applicant.userID) != applicant.userID) {
        // The player may be about to tap for the applicant who was in this row before.
        for (Button* button : {refuseButton, agreeButton}) button->Rest();
    }
    avatarComponent->ShowAvatar(applicant.avatarIcon, applicant.avatarUrl);
    nameText->SetText(engine::RichText::Escape(applicant.userName));
    levelText->SetText(L10NMgr::Level(applicant.level));
    trophyText->SetText(Format("{0}", applicant.trophyCount));
}

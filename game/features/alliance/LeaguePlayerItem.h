#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueData.h"

class AvatarComponent;

// A row in the list of members, of the player's alliance or of another one.
class LeaguePlayerItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void SetData(const LeaguePlayerData& member);
    const LeaguePlayerData& Data() const { return *data; }

    Event<LeaguePlayerItem&> Event_OnAvatarClick;
    AvatarComponent* FIELD(avatarComponent);

private:
    std::optional<LeaguePlayerData> data;
    Node* FIELD(ownBack);
    Image *FIELD(vipImage), *FIELD(gradeImage), *FIELD(leagueIcon);
    Label *FIELD(nameText), *FIELD(postText), *FIELD(levelText), *FIELD(gradeText), *FIELD(trophyText);
    Label *FIELD(contributionText), *FIELD(onlineText), *FIELD(offlineText);
};

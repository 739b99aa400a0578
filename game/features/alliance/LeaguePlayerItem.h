#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueData.h"

class AvatarComponent;

// A row in the list of members, of the player's alliance or of another one.
class LeaguePlayerItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(const LeaguePlayerData& member);
    const LeaguePlayerData& Data() const { return *data; }

    Event<LeaguePlayerItem&> Event_OnAvatarClick;
    AvatarComponent* avatarComponent = nullptr;

private:
    std::optional<LeaguePlayerData> data;
    Node* ownBack = nullptr;
    Image *vipImage = nullptr, *gradeImage = nullptr, *leagueIcon = nullptr;
    Label *nameText = nullptr, *postText = nullptr, *levelText = nullptr, *gradeText = nullptr, *trophyText = nullptr;
    Label *contributionText = nullptr, *onlineText = nullptr, *offlineText = nullptr;
};

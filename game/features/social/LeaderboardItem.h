#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/social/LeaderboardModel.h"

class AvatarComponent;

// One player's line in a ranking: their place and which way they have moved, who they are, their alliance and score.
class LeaderboardItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    const LeaderboardModel::Entry& Data() const { return data; }
    void SetData(LeaderboardModel::Entry entry);

    Event<LeaderboardItem*> Event_ShowButtonPanel;  // somebody else's face was tapped
    Event<> Event_CloseButtonPanel;
    Event<const LeaderboardData&> Even_ShowAllianceInfo;

    AvatarComponent* avatarComponent = nullptr;

private:
    void ShowPlace();
    void ShowChange();
    void ShowPlayer();
    void ShowLeague();

    LeaderboardModel::Entry data;
    Image *defaultImageBg = nullptr, *defaultImage = nullptr;  // behind a number
    Image* specialImage = nullptr;                             // one of the first three places
    Image* myselfBg = nullptr;
    Label* rankText = nullptr;
    Image* rankVarietyBg = nullptr;
    Label* rankVarietyText = nullptr;
    Image* equal = nullptr;
    Label* peopleNameText = nullptr;
    Image* vipImage = nullptr;
    Image* allianceIconImage = nullptr;
    Label *allianceText = nullptr, *score = nullptr;
    Button *alliaceBtn = nullptr, *closeButtonPanel = nullptr;
};

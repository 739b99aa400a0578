#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/rankings/LeaderboardModel.h"

class AvatarComponent;

// One player's row in a ranking: the place and by how much it has changed, the player, the alliance and the score.
class LeaderboardItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    const LeaderboardModel::Entry& Data() const { return data; }
    void SetData(LeaderboardModel::Entry entry);

    Event<LeaderboardItem*> Event_ShowButtonPanel;  // another player's avatar was tapped
    Event<> Event_CloseButtonPanel;
    Event<const LeaderboardData&> Even_ShowAllianceInfo;

    AvatarComponent* avatarComponent = nullptr;

private:
    void ShowPlace();
    void ShowChange();
    void ShowPlayer();
    void ShowLeague();

    LeaderboardModel::Entry data;
    Image *defaultImageBg = nullptr, *defaultImage = nullptr;  // background of the rank number, from rank 4 on
    Image* specialImage = nullptr;                             // badge for ranks 1 to 3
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

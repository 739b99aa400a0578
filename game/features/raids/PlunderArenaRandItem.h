#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/rankings/LeaderboardModel.h"

class AvatarComponent;

// A row in the arena's ranking: a player with his trophies, and the button to challenge him.
class PlunderArenaRandItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(LeaderboardModel::Entry entry);

    // Shows by how many places a player has risen or fallen.
    static void ShowVariety(Image* image, Label* text, int32_t change, bool isOnDark = false);

private:
    void ShowPlace();
    void ShowPlayer();
    void OnAllianceIconButtonClick();
    void OnChallengeButtonClick();

    LeaderboardModel::Entry data;
    Image *bGImage = nullptr, *defaultBGImage = nullptr, *specialImage = nullptr, *randVarietyImage = nullptr;
    Label *randText = nullptr, *randVarietyText = nullptr;
    AvatarComponent* avatarComponent = nullptr;
    Label *peopleNameText = nullptr, *allianceText = nullptr, *segmentLevelText = nullptr, *trophyMountText = nullptr;
    Image *vipIconImage = nullptr, *allianceIconImage = nullptr, *segmentImage = nullptr;
    Button *allianceIconButton = nullptr, *challengeButton = nullptr;
    Label* challengeText = nullptr;
};

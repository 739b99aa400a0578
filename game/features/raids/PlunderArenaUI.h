#pragma once
#include "engine/Names.h"

class ShowRandLevelMsg;

// The arena's page in the lobby: the time left in this week and the rewards for each range of ranks. A button opens the
// ranking.
class PlunderArenaUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void Init();
    void Refresh();  // like Init, but keeps the ranking open

private:
    void InitWeekArenaMsg();

    Node *weekArenaEntrance = nullptr, *weekArenaMsg = nullptr;
    Node* arenaClock = nullptr;
    Label *plunderArenaTimeDesText = nullptr, *plunderArenaTimeText = nullptr, *enterContestText = nullptr;
    Button *enterContestButton = nullptr, *arenaRandReturnButton = nullptr;
    ListView *arenaRewardVeliskWrapContent = nullptr, *arenaRandVeliskWrapContent = nullptr;
    ShowRandLevelMsg* showRandLevelMsg = nullptr;

    ShowRandLevelMsg* myRank = nullptr;
    Label *randVarietyText = nullptr, *myRandTrophyMountText = nullptr, *mySegmentText = nullptr;
    Image *randVarietyImage = nullptr, *mySegmentImage = nullptr;
    Node *firstPlace = nullptr, *twoPlace = nullptr, *threePlace = nullptr;
};

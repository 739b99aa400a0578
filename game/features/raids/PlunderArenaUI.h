#pragma once
#include "engine/Names.h"

class ShowRandLevelMsg;

// The arena's page in the lobby: how long the week still lasts, what its places win, and behind it the ranking.
class PlunderArenaUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void Init();

private:
    void InitWeekArenaMsg();

    Node *weekArenaEntrance = nullptr, *weekArenaMsg = nullptr;
    Node* arenaClock = nullptr;
    Label *plunderArenaTimeDesText = nullptr, *plunderArenaTimeText = nullptr, *enterContestText = nullptr;
    Button *enterContestButton = nullptr, *arenaRandReturnButton = nullptr;
    ListView *arenaRewardVeliskWrapContent = nullptr, *arenaRandVeliskWrapContent = nullptr;
    ShowRandLevelMsg* showRandLevelMsg = nullptr;

    ShowRandLevelMsg* myRank = nullptr;
    Label* duelText = nullptr;  // what a duel takes
    Label *randVarietyText = nullptr, *myRandTrophyMountText = nullptr, *mySegmentText = nullptr;
    Image *randVarietyImage = nullptr, *mySegmentImage = nullptr;
    Node *firstPlace = nullptr, *twoPlace = nullptr, *threePlace = nullptr;
};

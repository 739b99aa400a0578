#pragma once
#include "engine/Names.h"

class ShowRandLevelMsg;

// The arena's page in the lobby: the time left in this week and the rewards for each range of ranks. A button opens the
// ranking.
class PlunderArenaUI : public Component {
public:
    void Created() override;
    void Update() override;
    void Init();
    void Refresh();  // like Init, but keeps the ranking open

private:
    void InitWeekArenaMsg();

    Node *FIELD(weekArenaEntrance), *FIELD(weekArenaMsg);
    Node* FIELD(arenaClock);
    Label *FIELD(plunderArenaTimeDesText), *FIELD(plunderArenaTimeText), *FIELD(enterContestText);
    Button *FIELD(enterContestButton), *FIELD(arenaRandReturnButton);
    ListView *FIELD(arenaRewardVeliskWrapContent), *FIELD(arenaRandVeliskWrapContent);
    ShowRandLevelMsg* FIELD(showRandLevelMsg);

    ShowRandLevelMsg* FIELD(myRank);
    Label *FIELD(randVarietyText), *FIELD(myRandTrophyMountText), *FIELD(mySegmentText);
    Image *FIELD(randVarietyImage), *FIELD(mySegmentImage);
    Node *FIELD(firstPlace), *FIELD(twoPlace), *FIELD(threePlace);
};

#pragma once
#include "engine/Names.h"
#include "game/features/chapters/ChapterRecords.h"

class ChallengeStage;

// The dialog that opens before a challenge. It shows the three stages, each with a greater prize and less time.
class ChallengeChapterInfoInterface : public Component {
public:
    void Created() override;

    void InitData(int32_t level);

    Event<const ChapterRecords::Record&> Event_OnPlayGameButtonClick;

    Node* FIELD(backGround);
    Label *FIELD(titleText), *FIELD(needApCountText);
    Button *FIELD(startButton), *FIELD(closeButton);
    std::vector<ChallengeStage*> FIELD(stages);
    std::vector<Node*> FIELD(wonStages);
    std::vector<Label*> FIELD(winTimeTexts);
    Node* FIELD(light1);

private:
    void ColorPrice();

    ChapterRecords::Record cacheData;
    const LevelData* tableData = nullptr;
};

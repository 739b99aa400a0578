#pragma once
#include "engine/Names.h"
#include "game/features/chapters/ChapterRecords.h"

class ChallengeStage;

// The dialog that opens before a challenge. It shows the three stages, each with a greater prize and less time.
class ChallengeChapterInfoInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void InitData(int32_t level);

    Event<const ChapterRecords::Record&> Event_OnPlayGameButtonClick;

    Node* backGround = nullptr;
    Label *titleText = nullptr, *needApCountText = nullptr;
    Button *startButton = nullptr, *closeButton = nullptr;
    std::vector<ChallengeStage*> stages;
    std::vector<Node*> wonStages;
    std::vector<Label*> winTimeTexts;
    Node* light1 = nullptr;

private:
    void ColorPrice();

    ChapterRecords::Record cacheData;
    const LevelData* tableData = nullptr;
};

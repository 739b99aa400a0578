#pragma once
#include "engine/Names.h"
#include "game/features/chapters/ChapterRecords.h"

class ChapterSelectTipInterface;

// A stage of a challenge that the player has not won yet, with its prize and its time limit.
class ChallengeStage : public Component {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Show(int32_t prize, int32_t seconds, bool isNext);

    Button* button = nullptr;
    Image* icon = nullptr;
    Image* kuangImage = nullptr;  // frame around the next stage to win
    Image* lightImage = nullptr;  // light that runs over the prize now and then
    Node* pointer = nullptr;      // hand of the stopwatch
    Label* needTimeText = nullptr;

private:
    Routine PlayLight();
    Routine PointerMove();

    bool isNext = false;
};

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

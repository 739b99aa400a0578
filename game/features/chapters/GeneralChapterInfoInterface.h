#pragma once
#include "engine/Names.h"
#include "game/features/chapters/ChapterRecords.h"

class ChapterSelectTipInterface;

// The dialog that opens before an ordinary chapter. It shows the rewards, the progress to the next stage reward, and
// the player's results.
class GeneralChapterInfoInterface : public Component {
public:
    void Created() override;
    void FirstEnabled() override;

    void InitData(int32_t level);

    Event<const ChapterRecords::Record&> Event_OnPlayGameButtonClick;

    Node* FIELD(backGround);
    Label *FIELD(titilText), *FIELD(needApCountText);
    Button *FIELD(startButton), *FIELD(closeButton);
    Node* FIELD(storeRewardsGroup);
    Button *FIELD(storeRewardsIconImage1), *FIELD(storeRewardsIconImage2), *FIELD(storeRewardsIconImage3);
    std::vector<Image*> FIELD(rewardIcons);
    Node *FIELD(noneStoreRewardText), *FIELD(noneChestRewardText);
    Node *FIELD(chestRewardGroup), *FIELD(chestProgressGroup);
    Image* FIELD(boxIcon);
    Button* FIELD(boxButton);
    Label* FIELD(boxSliderText);
    VeliskSlider* FIELD(boxSliderValue);
    Button *FIELD(scoreButton), *FIELD(timeButton);
    Label *FIELD(scoreText), *FIELD(timeText);
    Node *FIELD(lighting_L), *FIELD(lighting_S), *FIELD(particle);
    ChapterSelectTipInterface* FIELD(chapterTipInterface);

private:
    void SetChestShown(bool isShown);
    void ColorPrice();

    ChapterRecords::Record cacheData;
    const LevelData* tableData = nullptr;
};

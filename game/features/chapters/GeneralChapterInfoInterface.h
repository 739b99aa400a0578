#pragma once
#include "engine/Names.h"
#include "game/features/chapters/ChapterRecords.h"

class ChapterSelectTipInterface;

// The dialog that opens before an ordinary chapter. It shows the rewards, the progress to the next stage reward, and
// the player's results.
class GeneralChapterInfoInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void FirstEnabled() override;

    void InitData(int32_t level);

    Event<const ChapterRecords::Record&> Event_OnPlayGameButtonClick;

    Node* backGround = nullptr;
    Label *titilText = nullptr, *needApCountText = nullptr;
    Button *startButton = nullptr, *closeButton = nullptr;
    Node* storeRewardsGroup = nullptr;
    Button *storeRewardsIconImage1 = nullptr, *storeRewardsIconImage2 = nullptr, *storeRewardsIconImage3 = nullptr;
    std::vector<Image*> rewardIcons;
    Node *noneStoreRewardText = nullptr, *noneChestRewardText = nullptr;
    Node *chestRewardGroup = nullptr, *chestProgressGroup = nullptr;
    Image* boxIcon = nullptr;
    Button* boxButton = nullptr;
    Label* boxSliderText = nullptr;
    VeliskSlider* boxSliderValue = nullptr;
    Button *scoreButton = nullptr, *timeButton = nullptr;
    Label *scoreText = nullptr, *timeText = nullptr;
    Node *lighting_L = nullptr, *lighting_S = nullptr, *particle = nullptr;
    ChapterSelectTipInterface* chapterTipInterface = nullptr;

private:
    void SetChestShown(bool isShown);
    void ColorPrice();

    ChapterRecords::Record cacheData;
    const LevelData* tableData = nullptr;
};

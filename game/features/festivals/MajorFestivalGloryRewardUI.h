#pragma once
#include "game/ui/UIBase.h"

struct PassportData;

// The window of the glory pass: both lanes of rewards, level by level. Each lane has a button that claims all reached
// rewards. Beside the lanes stand the next great rewards.
class MajorFestivalGloryRewardUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void Refresh();
    void RefreshClaims();
    void RefreshNextSpecialReward();
    void Claim(bool glory);
    void PlayButtonAnimations();

    Label *expProgressText = nullptr, *currentLevel = nullptr;
    Button *activateButton = nullptr, *increaseButton = nullptr;
    VeliskSlider* expProgress = nullptr;
    std::vector<Image*> gloryIconArray;
    Node *gloryRewardVFX = nullptr, *activateTransform = nullptr, *increaseLevelTransform = nullptr;
    Image *streamerImage = nullptr, *arrowLeftImage = nullptr, *arrowRightImage = nullptr;
    Label* increaseText = nullptr;
    ListView* wrapContent = nullptr;

    // The next great rewards.
    Label* day = nullptr;
    Button *normalRewardButton = nullptr, *advancedReward1Button = nullptr, *advancedReward2Button = nullptr;
    Image *normalRewardImage = nullptr, *normalRewardMask = nullptr, *advancedReward1Image = nullptr,
          *advancedReward1Mask = nullptr, *advancedReward2Image = nullptr, *advancedReward2Mask = nullptr;
    Label *normalRewardCount = nullptr, *advancedReward1Count = nullptr, *advancedReward2Count = nullptr;
    Node *normalReceived = nullptr, *advancedReward1Received = nullptr, *advancedReward2Received = nullptr;

    Button *receiveNormalButton = nullptr, *receiveGloryButton = nullptr;
    Image *receiveNormalImage = nullptr, *receiveGloryImage = nullptr;
    Label *normalRedPoint = nullptr, *gloryRedPoint = nullptr;

    const PassportData* currentData = nullptr;
    Tween breath, streak, arrows;
};

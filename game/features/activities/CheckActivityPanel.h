#pragma once
#include "engine/Names.h"

class CheckStageGameData;
class CheckStageItem;
class CheckStageRewardItem;
class NoviceWelfareContent;

// The page of check-ins in the activity window. It shows the welcome gifts for new players, or the check-in calendar
// with the stages, which are presents for a number of check-ins.
class CheckActivityPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void ShowUI();

    Node* refreshIcon = nullptr;
    Label* refreshTime = nullptr;  // counts down to midnight
    NoviceWelfareContent* noviceContent = nullptr;

    Node *checkContent = nullptr, *nothingYet = nullptr;
    Image* checkAnimationIcon = nullptr;  // the stamp that is animated onto a day when the player checks in
    ListView* checkWrapContent = nullptr;
    std::vector<Label*> dateDayTexts;
    VeliskSlider* checkStageProgress = nullptr;
    std::vector<CheckStageItem*> checkStageList;
    Node* stageRewardPreview = nullptr;  // shows the first reward of a tapped stage that is not reached yet
    CheckStageRewardItem* previewItem = nullptr;

    Image* todayImage = nullptr;
    Label* todayCount = nullptr;
    Button *checkButton = nullptr, *supplementButton = nullptr;
    Image *checkImage = nullptr, *supplementImage = nullptr;
    Label* supplementCount = nullptr;

private:
    void RefreshDailyCheckContent();
    void RefreshStages();
    void RefreshButtons();
    void OnCheckButtonClick();
    void OnSupplementButtonClick();
    void CheckIn(int32_t day);
    void PlayCheckAniamtion(int32_t day);
    void PlaySliderAnimation();
    void Response_CheckStageRewardButtonClick(const CheckStageItem& item, const CheckStageGameData& stage);
    void ShowPreview(const CheckStageItem& item, const CheckStageGameData& stage);
};

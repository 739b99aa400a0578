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
    void Created() override;
    void Update() override;

    void ShowUI();

    Node* FIELD(refreshIcon);
    Label* FIELD(refreshTime);  // counts down to midnight
    NoviceWelfareContent* FIELD(noviceContent);

    Node *FIELD(checkContent), *FIELD(nothingYet);
    Image* FIELD(checkAnimationIcon);  // the stamp that is animated onto a day when the player checks in
    ListView* FIELD(checkWrapContent);
    std::vector<Label*> FIELD(dateDayTexts);
    VeliskSlider* FIELD(checkStageProgress);
    std::vector<CheckStageItem*> FIELD(checkStageList);
    Node* FIELD(stageRewardPreview);  // shows the first reward of a tapped stage that is not reached yet
    CheckStageRewardItem* FIELD(previewItem);

    Image* FIELD(todayImage);
    Label* FIELD(todayCount);
    Button *FIELD(checkButton), *FIELD(supplementButton);
    Image *FIELD(checkImage), *FIELD(supplementImage);
    Label* FIELD(supplementCount);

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
